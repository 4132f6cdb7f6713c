import { DestroyRef, inject, signal, type Signal } from '@angular/core';

/** Whether the window answers to a media query, such as "(min-width: 768px)", while the screen that asks is open. */
export function midia(consulta: string): Signal<boolean> {
  const lista = matchMedia(consulta);
  const resposta = signal(lista.matches);
  const atualizar = () => resposta.set(lista.matches);
  lista.addEventListener('change', atualizar);
  inject(DestroyRef).onDestroy(() => lista.removeEventListener('change', atualizar));
  return resposta;
}
