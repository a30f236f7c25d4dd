import { answerShell, invokeShell } from '../shellChannel';
import type { WindowHolder } from './WindowHolder';

const CHANNEL = 'com.raduvaza.overlay_window';

/** Over all apps of the phone, once the user has allowed that. */
export const shellWindow: WindowHolder = {
  returns: true,
  seeThrough: true,
  call: (method, args) => invokeShell(CHANNEL, method, args),
  listen: (listener) => answerShell(CHANNEL, listener),
};
