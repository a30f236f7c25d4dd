import { startAppLock } from '@/data/appLock';
import { coverInBackground } from '../privacy/coverInBackground';
import { removeLogo, showLaunchScreen } from './showLaunchScreen';

/** A slow phone has enough to do until the first prices are on screen. */
const whenFilled = () => new Promise<void>((resolve) => setTimeout(resolve, 1_000));

/** Leads from the launch screen to the running app, which gets ready behind it. */
export async function launch(): Promise<void> {
  await showLaunchScreen();
  const opened = startAppLock();
  removeLogo();
  void coverInBackground();
  const filled = whenFilled();
  const { startServices } = await import('../start/startServices');
  void startServices(filled);
  await Promise.all([opened, filled]);
  const { runStartupPrompts } = await import('../prompts/runStartupPrompts');
  await runStartupPrompts();
}
