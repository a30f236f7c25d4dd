import { startAppLock } from '@/data/appLock';
import { coverInBackground } from '../privacy/coverInBackground';
import { loadForSure } from '../start/loadForSure';
import { loadGroundwork } from '../start/loadGroundwork';
import { removeLogo, showLaunchScreen } from './showLaunchScreen';

/** A slow phone has enough to do until the first prices are on screen. */
const whenFilled = () => new Promise<void>((resolve) => setTimeout(resolve, 1_000));

async function startServices(filled: Promise<void>) {
  const services = await loadForSure(() => import('../start/startServices'));
  await services.startServices(filled);
}

async function showPrompts() {
  await loadForSure(loadGroundwork);
  const { runStartupPrompts } = await loadForSure(() => import('../prompts/runStartupPrompts'));
  await runStartupPrompts();
}

/** Leads from the launch screen to the running app, which gets ready behind it. */
export async function launch(): Promise<void> {
  await showLaunchScreen();
  const opened = startAppLock();
  removeLogo();
  void coverInBackground();
  const filled = whenFilled();
  void startServices(filled);
  await Promise.all([opened, filled]);
  await showPrompts();
}
