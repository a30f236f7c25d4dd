export { type ChatUser, openSupportChat, watchSupportChat } from './supportChat';
