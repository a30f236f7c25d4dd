import { handleShellCalls, invokeShell } from '../shellChannel';
import type { FloatingWindowHost } from './FloatingWindowHost';

const CHANNEL = 'com.raduvaza.overlay_window';

/** Window above all apps of the phone. Needs the user's permission. */
export const shellWindowHost: FloatingWindowHost = {
  canReopenAtStart: true,
  canBeTransparent: true,
  call: (method, args) => invokeShell(CHANNEL, method, args),
  listen: (listener) => handleShellCalls(CHANNEL, listener),
};
