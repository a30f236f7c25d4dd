export { GoogleMark, TelegramMark } from './serviceMarks';
