import { untilStore } from '@/lib/untilStore';
import { sight } from './showToast';

/** Ends as soon as somebody can look at what the screen shows. */
export const untilInSight = (): Promise<void> => untilStore(sight, ({ isFree }) => isFree);
