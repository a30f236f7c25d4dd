import { isRecord } from '@/lib/read';
import { AppChannel, type AppConfig } from '../config';
import { errorText, log } from '../log';
import { answerShell, invokeShell } from '../shellChannel';
import { initPushTtsHandler, isPushVoiceOn, setPushVoice, speakNotification } from '../speech';

/** A notification's data. It comes from outside: whoever uses a field checks it first. */
export type PushData = Readonly<Record<string, unknown>>;

/** From a record or its JSON text; null when there is none, an error for anything else. */
function readPushData(data: unknown): PushData | null {
  const value: unknown = typeof data === 'string' ? JSON.parse(data || 'null') : (data ?? null);
  if (value === null || isRecord(value)) return value;
  throw new TypeError('Notification data is not a record');
}

/** Lifts the sender's own fields ("extras", a record or its JSON text) over the service's. */
function flattenPushData(data: PushData): PushData {
  try {
    return { ...data, ...readPushData(data.extras) };
  } catch {
    return data;
  }
}

const SERVICE = 'com.raduvaza.push_service';
const TAPS = 'com.raduvaza.notification_click';

/** What the app does with what the push service brings. */
export interface PushListener {
  /** The id under which the exchange reaches this device. */
  onClientId(id: string): void;
  onMessage(message: PushData): void;
  /** The user has tapped a notification. */
  onTap(notification: PushData): void;
}

async function announceClientId(listener: PushListener) {
  try {
    const id = await invokeShell(SERVICE, 'getRegistrationId');
    if (typeof id === 'string' && id.trim()) listener.onClientId(id.trim());
  } catch (error) {
    log.error(`getRegistrationId 失败: ${errorText(error)}`);
  }
}

function onPushEvent(name: string, data: PushData | null, listener: PushListener) {
  switch (name) {
    case 'networkDidLogin':
      return announceClientId(listener);
    case 'onConnectStatus':
      return data?.enable === true ? announceClientId(listener) : undefined;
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

/** Starts the push service of the native shell, when this build has one. */
export async function startPushService(config: AppConfig, listener: PushListener): Promise<void> {
  const isTest = config.env !== 'prod';
  try {
    await invokeShell(SERVICE, 'requestPermission');
  } catch {
    log.debug('Push notifications are not available here');
    return;
  }
  await answerShell(SERVICE, (_method, event) => {
    const { event_name, event_data } = (event ?? {}) as Record<string, unknown>;
    return onPushEvent(String(event_name ?? ''), readPushData(event_data), listener);
  });
  // Taps on the notifications that the shell has shown by itself.
  await answerShell(TAPS, (method, data) => {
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
