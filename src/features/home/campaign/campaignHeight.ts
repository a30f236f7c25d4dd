import { integer } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

/** Three slides and their dots. */
const USUAL = 146;

/** How much room it took when it was last seen: what stands below it needn't move at the next start. */
export const campaignHeight = storedChoice('home_campaign_height', integer, USUAL, { of: 'phone' });
