export type ShellPlatform = 'android' | 'ios';

interface ShellGlobal {
  Capacitor?: {
    getPlatform?(): string;
    /** Plugins that are built into this shell. */
    PluginHeaders?: readonly { readonly name: string }[];
  };
}

/**
 * Returns the platform of the native shell, or null in a browser. The shell adds `Capacitor` before
 * the page's first script runs, so nothing has to be loaded for this.
 */
export function shellPlatform(): ShellPlatform | null {
  const platform = (globalThis as ShellGlobal).Capacitor?.getPlatform?.();
  return platform === 'android' || platform === 'ios' ? platform : null;
}

export const isNativeShell = () => shellPlatform() !== null;

/**
 * Returns whether this shell contains a plugin. Plugins that need a key are missing in builds
 * without one.
 */
export const hasShellPlugin = (name: string) =>
  (globalThis as ShellGlobal).Capacitor?.PluginHeaders?.some((plugin) => plugin.name === name) ??
  false;
