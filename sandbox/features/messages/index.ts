import { SECOND } from '@/lib/dates';
import { inLanguage } from '../../http/inLanguage';
import { integerField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { refusals } from '../../http/refusals';
import { forSignedIn, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { addInitialMessages, fillInboxes } from './fillInboxes';
import { MESSAGE_TYPES, type Message, messagesOf } from './messages';

const TITLES = {
  system: { en: 'System', zh: '系统通知' },
  funds: { en: 'Funds', zh: '资产通知' },
  news: { en: 'Activities', zh: '活动通知' },
};

const recordOf = (call: SignedInCall, { id, type, content, time, isRead }: Message) => ({
  id,
  receiveUid: Number(call.account.uid),
  messageType: type,
  messageContent: inLanguage(call, content),
  status: isRead ? 1 : 0,
  ctime: Math.floor(time / SECOND),
});

const typeList = (call: SignedInCall) =>
  (['system', 'funds', 'news'] as const).map((kind) => ({
    title: inLanguage(call, TITLES[kind]),
    tid: MESSAGE_TYPES[kind],
  }));

/** Returns a page of messages. `messageType` 0 stands for all types. */
function list(call: SignedInCall) {
  const page = readPage(call.body, { firstPage: 0 });
  const messageType = integerField(call.body, 'messageType');
  const all = messagesOf(call.exchange, call.account).all.filter(
    ({ type }) => messageType === 0 || type === messageType,
  );
  return {
    messageType,
    typeList: typeList(call),
    count: all.length,
    pageSize: page.size,
    userMessageList: page.of(all).map((message) => recordOf(call, message)),
  };
}

function unread(call: SignedInCall) {
  const all = messagesOf(call.exchange, call.account).all.filter(({ isRead }) => !isRead);
  return {
    userMessageList: all.map((message) => recordOf(call, message)),
    noReadMsgCount: all.length,
  };
}

/** Marks a message as read, or all messages if `id` is 0. */
function markRead({ exchange, account, body }: SignedInCall) {
  const id = integerField(body, 'id');
  const marked = messagesOf(exchange, account).all.filter(
    (message) => id === 0 || message.id === id,
  );
  if (id !== 0 && marked.length === 0) throw refusals.notFound();
  for (const message of marked) message.isRead = true;
  return 'success';
}

export const messages: SandboxFeature = {
  begin: addInitialMessages,
  routes: [
    forSignedIn('POST', '/spot/api/message/user_message', list),
    forSignedIn('POST', '/spot/api/message/v4/get_no_read_message_count', unread),
    forSignedIn('POST', '/spot/api/message/message_update_status', markRead),
  ],
  scenarios: [
    {
      name: 'many messages',
      about: 'Adds three pages of messages to each tab of every account.',
      begin: fillInboxes,
    },
  ],
};
