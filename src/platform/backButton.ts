import { describeError, log } from './log';
import { shellPlatform } from './shell';

/**
 * Handles Android's back button and back gesture in the native shell. `onPress` returns whether to
 * exit the app. Elsewhere the browser's history handles them.
 */
export async function watchBackButton(onPress: () => boolean): Promise<void> {
  if (shellPlatform() !== 'android') return;
  try {
    const { App } = await import('@capacitor/app');
    await App.addListener('backButton', () => {
      if (onPress()) void App.exitApp();
    });
  } catch (error) {
    log.error(`Listening to the back button failed: ${describeError(error)}`);
  }
}
