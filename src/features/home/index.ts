// Imported here to become part of the app's main style sheet. A separate file could fail to load.
import './account/signInCard.css';
import './entries/entryRow.css';

export { waitForFirstPrice } from './waitForFirstPrice';

export const homeTab = async () => (await import('./screens/HomeTab')).loadHomeTab();
