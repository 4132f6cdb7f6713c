import { App } from '@capacitor/app';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';
import type { ColorService } from '../core/look/color.service';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';

/** What only the installed app has around its screens: the phone's status bar, its opening picture and its back button. */
export async function ligarTelefone(colorService: ColorService, voltar: () => void): Promise<void> {
  await App.addListener('backButton', voltar);
  colorService.primaryColorSubject.subscribe((color) => {
    if (color) StatusBar.setBackgroundColor({ color }).catch(relatarAoBugsnag);
  });
  // Light letters, as on a dark ground.
  await StatusBar.setStyle({ style: Style.Dark });
  await SplashScreen.hide();
}

export function fecharAplicativo(): Promise<void> {
  return App.exitApp();
}
