import { integer } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/** Whether market rows show the icon of the coin: 0 for no, 1 for yes. */
export const rowIconSetting = storedSetting('key_marketItemShowType', integer, 1, { of: 'user' });
