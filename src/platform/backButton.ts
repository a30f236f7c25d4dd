import { errorText, log } from './log';
import { shellPlatform } from './shell';

/**
 * Android's back button and gesture, which a shell has to answer itself: `press` says whether the
 * app is to be left. Elsewhere the browser's history does it.
 */
export async function watchBackButton(press: () => boolean): Promise<void> {
  if (shellPlatform() !== 'android') return;
  try {
    const { App } = await import('@capacitor/app');
    await App.addListener('backButton', () => {
      if (press()) void App.exitApp();
    });
  } catch (error) {
    log.error(`back button not heard: ${errorText(error)}`);
  }
}
