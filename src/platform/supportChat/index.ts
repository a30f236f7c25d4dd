export { openSupportChat, watchSupportChat } from './supportChat';
