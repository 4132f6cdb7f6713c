import { Injectable } from '@angular/core';
import { BehaviorSubject, type Subscription } from 'rxjs';
import { LocalService } from '../business-document/local.service';
import { lerCor, misturar } from './cores';

/** The business's colours, as stored, and a darker shade of the first. The root turns them into the theme. */
@Injectable({ providedIn: 'root' })
export class ColorService {
  readonly primaryColorSubject = new BehaviorSubject<string | null>(null);
  readonly primaryShadeColorSubject = new BehaviorSubject<string | null>(null);
  readonly secondaryColorSubject = new BehaviorSubject<string | null>(null);
  private seguindo?: Subscription;

  constructor(private readonly localService: LocalService) {}

  /** Follows the colours of the current business, and forgets those of the one before. */
  event(): void {
    this.seguindo?.unsubscribe();
    for (const cor of [this.primaryColorSubject, this.primaryShadeColorSubject, this.secondaryColorSubject])
      cor.next(null);
    this.seguindo = this.localService.local$.subscribe((local) => {
      if (!local?.config) return;
      this.setPrimaryColor(local.config.corPrincipal ?? null);
      this.setSecondaryColor(local.config.corSecundaria ?? null);
    });
  }

  setPrimaryColor(cor: string | null): void {
    this.primaryColorSubject.next(cor);
    this.primaryShadeColorSubject.next((cor && this.mixColors('#000000', cor, 20)) || null);
  }

  setSecondaryColor(cor: string | null): void {
    this.secondaryColorSubject.next(cor);
  }

  /** At 0 or 100 percent colour B, at 50 colour A; empty when a colour cannot be read. */
  mixColors(corA: string, corB: string, peso: number): string {
    const [a, b] = [lerCor(corA), lerCor(corB)];
    return a && b ? `rgba(${misturar(a, b, Math.abs((2 * peso) / 100 - 1)).join(', ')}, 1)` : '';
  }

  /** Red, green, blue and alpha of a colour such as "#fa0"; undefined for any other text. */
  hexToRgbA(cor: string): [number, number, number, number] | undefined {
    const rgb = lerCor(cor);
    return rgb && [...rgb, 1];
  }
}
