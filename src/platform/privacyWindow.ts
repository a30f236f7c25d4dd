import { createStore } from 'zustand/vanilla';
import { isForeground } from './appLifecycle';
import { errorText, log } from './log';
import { isNativeShell } from './shell';
import { answerShell, invokeShell } from './shellChannel';

const CHANNEL = 'com.raduvaza.privacy_window';

/** Without the focus, but beside another app: the user still reads it. */
const isVisibleBesideAnother = () =>
  invokeShell(CHANNEL, 'isVisibleMultiWindow').then(
    (answer) => answer === true,
    () => false,
  );

/**
 * Whether the app can be seen by others than its user: in the list of recent apps, whose picture is
 * taken as soon as the app loses the focus.
 */
export const exposure = createStore(() => ({ isExposed: false }));

const expose = (isExposed: boolean) => exposure.setState({ isExposed });

export async function watchExposure(): Promise<void> {
  /** Goes up with every event: a late answer about an earlier moment counts for nothing. */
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
    await answerShell(CHANNEL, () => {
      if (!isActive) void leave();
    });
  } catch (error) {
    log.error(`app switcher not heard: ${errorText(error)}`);
  }
}
