import { updateTexts } from '@/texts/packs/updateTexts';
import { textPackServer } from './textPackServer';

/** Started once the first screen is up: newer texts appear by themselves. */
export const startTextUpdates = () => updateTexts(textPackServer);
