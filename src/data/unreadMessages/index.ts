export { unreadMessagesQuery, useUnreadCount } from './unreadMessages';
