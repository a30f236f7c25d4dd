import { loadReactQuery } from '@/net/http';
import { loadAllTexts } from '@/texts';

/**
 * Loads all texts and the code behind `useQuery`. All pages need them except the home tab, which
 * opens faster without them.
 */
export const loadSharedCode = () => Promise.all([loadAllTexts(), loadReactQuery()]);
