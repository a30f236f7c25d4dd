import {
  ArrowLeftRight,
  ChartCandlestick,
  ChartNoAxesColumn,
  House,
  type LucideIcon,
  Wallet,
} from 'lucide-react';
import type { MainTab } from '@/navigation';

/** In the order in which the tabs stand. */
export const tabIcons: Readonly<Record<MainTab, LucideIcon>> = {
  home: House,
  market: ChartNoAxesColumn,
  futures: ChartCandlestick,
  spot: ArrowLeftRight,
  asset: Wallet,
};
