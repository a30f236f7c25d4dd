import { appSwitcherExposure, watchAppSwitcher } from '@/platform/appSwitcherExposure';
import './cover.css';

/** Makes balances unreadable in the list of recent apps. */
export function coverInBackground() {
  appSwitcherExposure.subscribe(({ isExposed }) => {
    document.documentElement.toggleAttribute('data-exposed', isExposed);
  });
  return watchAppSwitcher();
}
