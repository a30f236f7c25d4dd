export {
  readMessages,
  type UserMessage,
  unreadMessagesQuery,
  useUnreadCount,
  useUnreadMessages,
} from './unreadMessages';
