import { isNativeShell } from './shell';

/**
 * The app draws behind the status and navigation bars; their icons have to stand out from it.
 * A browser takes the colour from the page's "theme-color".
 */
export async function matchSystemBars(look: 'light' | 'dark'): Promise<void> {
  if (!isNativeShell()) return;
  const { SafeArea, SystemBarsStyle } = await import('@capacitor-community/safe-area');
  const style = look === 'dark' ? SystemBarsStyle.Dark : SystemBarsStyle.Light;
  await SafeArea.setSystemBarsStyle({ style }).catch(() => {}); // the look is worth no error
}
