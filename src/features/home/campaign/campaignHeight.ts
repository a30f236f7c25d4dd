import { integer } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/** Height of the carousel with its dots, in pixels. */
const DEFAULT_HEIGHT = 146;

/**
 * Height of the campaigns when last displayed, in pixels. Reserved at the next start, so that the
 * content below doesn't jump.
 */
export const campaignHeight = storedSetting('home_campaign_height', integer, DEFAULT_HEIGHT, {
  of: 'phone',
});
