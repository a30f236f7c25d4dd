import { isNativeShell } from './shell';

/**
 * Adapts the icons of the status and navigation bars to the theme, so that they stand out from the
 * app behind them. Browsers take the colour from the page's `theme-color`.
 */
export async function setSystemBarTheme(theme: 'light' | 'dark'): Promise<void> {
  if (!isNativeShell()) return;
  const { SafeArea, SystemBarsStyle } = await import('@capacitor-community/safe-area');
  const style = theme === 'dark' ? SystemBarsStyle.Dark : SystemBarsStyle.Light;
  await SafeArea.setSystemBarsStyle({ style }).catch(() => {}); // only affects the appearance
}
