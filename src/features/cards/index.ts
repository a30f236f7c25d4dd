export { assetsTabPages, routes } from './routes';
