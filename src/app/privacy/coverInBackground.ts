import { exposure, watchExposure } from '@/platform/privacyWindow';
import './cover.css';

/** Nobody reads balances in the list of recent apps. */
export function coverInBackground() {
  exposure.subscribe(({ isExposed }) => {
    document.documentElement.toggleAttribute('data-exposed', isExposed);
  });
  return watchExposure();
}
