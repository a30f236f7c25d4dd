export { openQrScanner } from './openQrScanner';
export { routes } from './routes';
