// Here they are part of the app's own style sheet: a second one could be lost alone.
import './account/invitation.css';
import './entries/entryRow.css';

export { whenPriceShown } from './whenPriceShown';

export const homeTab = async () => (await import('./screens/HomeTab')).openHomeTab();
