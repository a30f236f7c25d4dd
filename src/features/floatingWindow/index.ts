export { connectFloatingWindow } from './connectFloatingWindow';
export { routes } from './routes';
