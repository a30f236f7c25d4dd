import {
  ArrowDownToLine,
  ArrowLeftRight,
  ArrowUpFromLine,
  ScrollText,
  ShoppingBag,
} from 'lucide-react';

/** One sign for each thing that can be done with money, wherever it is offered. */
export const MONEY_ICONS = {
  deposit: ArrowDownToLine,
  withdraw: ArrowUpFromLine,
  transfer: ArrowLeftRight,
  buy: ShoppingBag,
  records: ScrollText,
} as const;
