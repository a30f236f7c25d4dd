import { watchExposure } from '@/platform/privacyWindow';
import './cover.css';

/** Nobody reads balances in the list of recent apps. */
export const coverInBackground = () =>
  watchExposure((exposed) => {
    document.documentElement.toggleAttribute('data-exposed', exposed);
  });
