import { isRecord } from '@/lib/read';
import { AppChannel, type AppConfig } from '../config';
import { describeError, log } from '../log';
import { handleShellCalls, invokeShell } from '../shellChannel';
import { initPushTtsHandler, isPushVoiceOn, setPushVoice, speakNotification } from '../speech';

/** Data of a notification. It comes from outside the app, so check each field before using it. */
export type PushData = Readonly<Record<string, unknown>>;

/**
 * Accepts a record or its JSON text. Returns null if there is no data, and throws for anything
 * else.
 */
function readPushData(data: unknown): PushData | null {
  const value: unknown = typeof data === 'string' ? JSON.parse(data || 'null') : (data ?? null);
  if (value === null || isRecord(value)) return value;
  throw new TypeError('The data of the notification is not an object');
}

/**
 * Copies the sender's own fields from `extras` (a record or its JSON text) to the top level, where
 * they replace those of the push service.
 */
function flattenPushData(data: PushData): PushData {
  try {
    return { ...data, ...readPushData(data.extras) };
  } catch {
    return data;
  }
}

const SERVICE = 'com.raduvaza.push_service';
const TAPS = 'com.raduvaza.notification_click';

export interface PushListener {
  /** Called with the ID by which the exchange reaches this device. */
  onClientId(id: string): void;
  onMessage(message: PushData): void;
  /** Called when the user taps a notification. */
  onTap(notification: PushData): void;
}

async function reportClientId(listener: PushListener) {
  try {
    const id = await invokeShell(SERVICE, 'getRegistrationId');
    if (typeof id === 'string' && id.trim()) listener.onClientId(id.trim());
  } catch (error) {
    log.error(`getRegistrationId 失败: ${describeError(error)}`);
  }
}

function onPushEvent(name: string, data: PushData | null, listener: PushListener) {
  switch (name) {
    case 'networkDidLogin':
      return reportClientId(listener);
    case 'onConnectStatus':
      return data?.enable === true ? reportClientId(listener) : undefined;
    case 'onNotificationClicked':
      return data ? listener.onTap(flattenPushData(data)) : undefined;
    case 'onNotificationArrived':
    case 'onCustomMessage': {
      if (!data) return;
      const message = {
        ...flattenPushData(data),
        ...(name === 'onCustomMessage' && { needShowNotification: true }),
      };
      listener.onMessage(message);
      return speakNotification(message);
    }
  }
}

/** Starts the push service of the native shell. Does nothing if this build has none. */
export async function startPushService(config: AppConfig, listener: PushListener): Promise<void> {
  const isTest = config.env !== 'prod';
  try {
    await invokeShell(SERVICE, 'requestPermission');
  } catch {
    log.debug('Push notifications are not available in this build');
    return;
  }
  await handleShellCalls(SERVICE, (_method, event) => {
    const { event_name, event_data } = (event ?? {}) as Record<string, unknown>;
    return onPushEvent(String(event_name ?? ''), readPushData(event_data), listener);
  });
  // Taps on notifications that the shell has created itself.
  await handleShellCalls(TAPS, (method, data) => {
    const notification = readPushData(data);
    if (method === 'onNotificationClick' && notification) listener.onTap(notification);
  });
  await initPushTtsHandler();
  setPushVoice(isPushVoiceOn());
  await invokeShell(SERVICE, 'start', {
    appKey: config.pushKey,
    debug: isTest,
    countryCode: isTest && config.channel !== AppChannel.googlePlay ? 'US' : '',
    resetOnDeviceChange: true,
  });
}
