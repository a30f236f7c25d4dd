import { describeError, log } from './log';
import { shellPlatform } from './shell';

/**
 * Handles Android's back button and back gesture in the native shell. `press` returns whether to
 * exit the app. Elsewhere the browser's history handles them.
 */
export async function watchBackButton(press: () => boolean): Promise<void> {
  if (shellPlatform() !== 'android') return;
  try {
    const { App } = await import('@capacitor/app');
    await App.addListener('backButton', () => {
      if (press()) void App.exitApp();
    });
  } catch (error) {
    log.error(`Listening to the back button failed: ${describeError(error)}`);
  }
}
