import { useQuery } from '@tanstack/react-query';
import { useAppLocale } from '@/texts';
import { marketTabsQuery } from './queries';

/** The tabs of the market screen, each with those below it. */
export const useMarketTabs = () => useQuery(marketTabsQuery(useAppLocale()));
