import { inject, type FactoryProvider } from '@angular/core';
import { ControlContainer } from '@angular/forms';

/** For the `viewProviders` of a component whose fields belong to the form in which it stands. */
export const FORMULARIO_AO_REDOR: FactoryProvider = {
  provide: ControlContainer,
  useFactory: () => inject(ControlContainer, { skipSelf: true }),
};
