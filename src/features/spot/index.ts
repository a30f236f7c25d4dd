export { recordPages, routes } from './routes';

export const spotTab = async () => (await import('./screens/SpotTab')).SpotTab;
