import { startAppLock } from '@/data/appLock';
import { coverInBackground } from '../privacy/coverInBackground';
import { removeLogo, showLaunchScreen } from './showLaunchScreen';

/** Leads from the launch screen to the running app, which gets ready behind it. */
export async function launch(): Promise<void> {
  await showLaunchScreen();
  const opened = startAppLock();
  removeLogo();
  void coverInBackground();
  const { startServices } = await import('../start/startServices');
  void startServices();
  await opened;
  const { runStartupPrompts } = await import('../prompts/runStartupPrompts');
  await runStartupPrompts();
}
