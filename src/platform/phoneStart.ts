import { isNativeShell } from './shell';
import { invokeShell } from './shellChannel';

/**
 * When the phone was started, in milliseconds of its own clock: whoever sets that one back makes this earlier, also
 * while the app sleeps. Not a number where no shell tells.
 */
export const phoneStart = async (): Promise<number> =>
  isNativeShell() ? invokeShell('phone_start', 'get').then(Number, () => Number.NaN) : Number.NaN;
