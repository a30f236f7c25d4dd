import { createStore } from 'zustand/vanilla';
import { isForeground } from './appLifecycle';
import { describeError, log } from './log';
import { isNativeShell } from './shell';
import { handleShellCalls, invokeShell } from './shellChannel';

const CHANNEL = 'com.raduvaza.privacy_window';

/**
 * Returns whether the app is visible beside another one, on a split screen. The user can read it
 * then, although it doesn't have the focus.
 */
const isVisibleBesideAnother = () =>
  invokeShell(CHANNEL, 'isVisibleMultiWindow').then(
    (answer) => answer === true,
    () => false,
  );

/**
 * Whether others could see the app's content in the list of recent apps. The system takes the
 * picture for that list as soon as the app loses the focus.
 */
export const appSwitcherExposure = createStore(() => ({ isExposed: false }));

const expose = (isExposed: boolean) => appSwitcherExposure.setState({ isExposed });

export async function watchAppSwitcher(): Promise<void> {
  /** Increases with every event, so that late results of earlier checks are ignored. */
  let moment = 0;
  let isActive = true;
  const leave = async () => {
    isActive = false;
    const asked = ++moment;
    expose(true);
    const isRead = isForeground() && (await isVisibleBesideAnother());
    if (isRead && asked === moment) expose(false);
  };
  const enter = () => {
    isActive = true;
    moment += 1;
    expose(false);
  };

  document.addEventListener('visibilitychange', () => (isForeground() ? enter() : void leave()));
  if (!isNativeShell()) return;
  try {
    const { App } = await import('@capacitor/app');
    await App.addListener('pause', leave);
    await App.addListener('resume', enter);
    await App.addListener('appStateChange', (state) => (state.isActive ? enter() : void leave()));
    await handleShellCalls(CHANNEL, () => {
      if (!isActive) void leave();
    });
  } catch (error) {
    log.error(`Watching the app switcher failed: ${describeError(error)}`);
  }
}
