import { loadQueries } from '@/net/http';
import { loadAllTexts } from '@/texts';

/** What every page builds on but the first tab, which comes sooner without it. */
export const loadGroundwork = () => Promise.all([loadAllTexts(), loadQueries()]);
