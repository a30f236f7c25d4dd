export type ShellPlatform = 'android' | 'ios';

interface ShellGlobal {
  Capacitor?: { getPlatform?(): string };
}

/**
 * The native shell that the app runs in; null in a browser.
 * The shell puts its bridge in place before the page's own script, so that nothing has to be loaded to ask.
 */
export function shellPlatform(): ShellPlatform | null {
  const platform = (globalThis as ShellGlobal).Capacitor?.getPlatform?.();
  return platform === 'android' || platform === 'ios' ? platform : null;
}

export const isNativeShell = () => shellPlatform() !== null;
