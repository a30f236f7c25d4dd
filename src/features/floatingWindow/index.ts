export { routes } from './routes';
export { startFloatingWindow } from './startFloatingWindow';
