import { useQuery } from '@tanstack/react-query';
import { untilLoaded } from '@/net/http';
import { useAppLocale } from '@/texts';
import { marketTabsQuery } from './queries';

/** The tabs of the market screen, each with those below it. */
export const useMarketTabs = () => useQuery({ ...marketTabsQuery(useAppLocale()), ...untilLoaded });
