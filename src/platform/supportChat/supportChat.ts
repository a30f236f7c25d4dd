import { integer, orElse, record, text } from '@/lib/read';
import { buildSettings, currentConfig } from '../config';
import { describeError, log } from '../log';
import { isNativeShell } from '../shell';
import { handleShellCalls, invokeShell } from '../shellChannel';

/**
 * The shell needs the library of the chat's maker. In builds without it, calls on this channel
 * fail.
 */
const CHANNEL = 'com.tembix/support_chat';

/** User data that the support staff can see. */
export interface ChatUser {
  readonly id: string | null;
  readonly nickname: string | null;
  readonly roleName: string | null;
  readonly phone_auth_tel: string | null;
  readonly email: string | null;
  readonly avatarUrl: string | null;
}

/** Returns an empty string if this build has no chat. */
const chatKey = () =>
  isNativeShell() && buildSettings.supportChatHost ? currentConfig().environment.clientKey : '';

const startParameters = (user: ChatUser) => ({
  app_key: chatKey(),
  partnerid: user.id,
  api_host: buildSettings.supportChatHost,
  isCustomLinkClick: true,
  user_nick: user.nickname,
  user_name: user.roleName,
  user_tels: user.phone_auth_tel,
  user_emails: user.email,
  user_avatar: user.avatarUrl,
  title_type: 1,
  is_show_custom_title: true,
  is_show_custom_title_url: true,
  createTime: Date.now(),
  canSendLocation: true,
});

/**
 * Opens the chat's own screens. Returns false if there are none, so that the caller can offer other
 * help.
 */
export async function openSupportChat(user: ChatUser): Promise<boolean> {
  if (!chatKey() || !user.id) return false;
  try {
    await invokeShell(CHANNEL, 'ZCSobot_Plugin_Start_SDK', startParameters(user));
    return true;
  } catch (error) {
    log.warning(`Opening the support chat failed: ${describeError(error)}`);
    return false;
  }
}

/** The chat sends records, or their JSON text. */
const parseIfText = (data: unknown): unknown =>
  typeof data === 'string' ? JSON.parse(data) : data;

const count = orElse((value) => integer(Number(value ?? Number.NaN)), 0);
const readResponse = record({ value: count });
const readEvent = record({
  type: (value: unknown) => orElse(text, '')(String(value)),
  value: count,
  num: count,
});

/**
 * Events of type 4 and 3 report the count, each in another field. Returns null for other events.
 */
function readUnreadCount(event: unknown): number | null {
  const { type, value, num } = readEvent(parseIfText(event));
  return type === '4' ? value : type === '3' ? num : null;
}

type OnUnread = (unread: number) => void;

let currentListener: OnUnread | null = null;
let listening: Promise<void> | undefined;

const listen = () =>
  handleShellCalls(CHANNEL, (_method, event) => {
    const unread = readUnreadCount(event);
    if (unread !== null) currentListener?.(unread);
  });

/**
 * Reports the number of unread chat messages, immediately and whenever it changes, until the next
 * call.
 */
export async function watchSupportChat(user: ChatUser | null, onUnread: OnUnread): Promise<void> {
  currentListener = null;
  if (!chatKey() || !user?.id) return;
  // A new function for each call, so that a later call can be detected below.
  const listener: OnUnread = (unread) => onUnread(unread);
  currentListener = listener;
  try {
    listening ??= listen();
    await listening;
    const args = { partnerid: user.id };
    const response = await invokeShell(CHANNEL, 'ZCSobot_Plugin_Get_Unread_Message', args);
    if (currentListener === listener) listener(readResponse(parseIfText(response)).value);
  } catch (error) {
    log.debug(`Loading the unread messages of the support chat failed: ${describeError(error)}`);
  }
}
