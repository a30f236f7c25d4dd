export { sendAndTell } from './sendAndTell';
