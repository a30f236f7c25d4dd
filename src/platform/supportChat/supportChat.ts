import { integer, orElse, record, text } from '@/lib/read';
import { buildSettings, currentConfig } from '../config';
import { errorText, log } from '../log';
import { isNativeShell } from '../shell';
import { answerShell, invokeShell } from '../shellChannel';

/** The library of the chat comes from its maker; a build without it has nobody answering here. */
const CHANNEL = 'com.tembix/support_chat';

/** What the people at the other end see of who writes to them. */
export interface ChatUser {
  readonly id: string | null;
  readonly nickname: string | null;
  readonly roleName: string | null;
  readonly phone_auth_tel: string | null;
  readonly email: string | null;
  readonly avatarUrl: string | null;
}

/** Empty where this build has no chat. */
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

/** Shows the chat's own screens. Answers false where there are none, so that the user is helped otherwise. */
export async function openSupportChat(user: ChatUser): Promise<boolean> {
  if (!chatKey() || !user.id) return false;
  try {
    await invokeShell(CHANNEL, 'ZCSobot_Plugin_Start_SDK', startParameters(user));
    return true;
  } catch (error) {
    log.warning(`support chat not opened: ${errorText(error)}`);
    return false;
  }
}

/** The chat sends records, or their JSON text. */
const recordOf = (data: unknown): unknown => (typeof data === 'string' ? JSON.parse(data) : data);

const count = orElse((value) => integer(Number(value ?? Number.NaN)), 0);
const readAnswer = record({ value: count });
const readEvent = record({
  type: (value: unknown) => orElse(text, '')(String(value)),
  value: count,
  num: count,
});

function unreadIn(event: unknown): number | null {
  const { type, value, num } = readEvent(recordOf(event));
  return type === '4' ? value : type === '3' ? num : null;
}

type OnUnread = (unread: number) => void;

let tell: OnUnread | null = null;
let listening: Promise<void> | undefined;

const listen = () =>
  answerShell(CHANNEL, (_method, event) => {
    const unread = unreadIn(event);
    if (unread !== null) tell?.(unread);
  });

/** Tells how many of the chat's messages are unread, now and at each change, until the next call. */
export async function watchSupportChat(user: ChatUser | null, onUnread: OnUnread): Promise<void> {
  tell = null;
  if (!chatKey() || !user?.id) return;
  const own: OnUnread = (unread) => onUnread(unread);
  tell = own;
  try {
    listening ??= listen();
    await listening;
    const args = { partnerid: user.id };
    const answer = await invokeShell(CHANNEL, 'ZCSobot_Plugin_Get_Unread_Message', args);
    if (tell === own) own(readAnswer(recordOf(answer)).value);
  } catch (error) {
    log.debug(`support chat not watched: ${errorText(error)}`);
  }
}
