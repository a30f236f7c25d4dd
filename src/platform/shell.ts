export type ShellPlatform = 'android' | 'ios';

interface ShellGlobal {
  Capacitor?: {
    getPlatform?(): string;
    /** The plug-ins built into this shell. */
    PluginHeaders?: readonly { readonly name: string }[];
  };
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

/** Plug-ins that need a key of their own are built in only when there is one. */
export const hasShellPlugin = (name: string) =>
  (globalThis as ShellGlobal).Capacitor?.PluginHeaders?.some((each) => each.name === name) ?? false;
