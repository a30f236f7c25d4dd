export {
  readMessage,
  type UserMessage,
  unreadMessagesQuery,
  useUnreadCount,
  useUnreadMessages,
} from './unreadMessages';
