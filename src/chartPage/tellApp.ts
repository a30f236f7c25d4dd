import type { AppChannels, AppMessage } from './protocol';

/** As browsers write it: whoever has another origin hears nothing. */
const OWN_ORIGIN = '/';

/** To the app around this page, and to nobody else who may have put it into a frame. */
export function tellApp<Name extends keyof AppChannels>(channel: Name, message: AppChannels[Name]) {
  const told: AppMessage<Name> = { channel, message };
  parent.postMessage(told, OWN_ORIGIN);
}
