import { isNativeShell } from './shell';
import { invokeShell } from './shellChannel';

/**
 * Returns when the phone was started, in milliseconds since 1970 by its own clock. The value
 * decreases if somebody sets the clock back, even while the app sleeps. `NaN` outside the native
 * shell.
 */
export const phoneBootTime = async (): Promise<number> =>
  isNativeShell() ? invokeShell('phone_start', 'get').then(Number, () => Number.NaN) : Number.NaN;
