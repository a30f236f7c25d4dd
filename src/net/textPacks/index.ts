import { keepTextsUpdated } from '@/texts/packs/keepTextsUpdated';
import { textPackServer } from './textPackServer';

/** Called once the first screen is displayed. New texts then appear automatically. */
export const startTextUpdates = () => keepTextsUpdated(textPackServer);
