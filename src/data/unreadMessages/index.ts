export {
  forgetUnread,
  readMessages,
  type UserMessage,
  unreadMessagesQuery,
  useUnreadCount,
  useUnreadMessages,
} from './unreadMessages';
