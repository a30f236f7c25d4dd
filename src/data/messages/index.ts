export {
  readUserMessage,
  type UserMessage,
  unreadMessagesQuery,
  useUnreadCount,
  useUnreadMessages,
} from './unreadMessages';
