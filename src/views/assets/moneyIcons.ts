import { ArrowDownToLine, ArrowLeftRight, ArrowUpFromLine, ShoppingBag } from 'lucide-react';

/** One sign for each thing that can be done with money, wherever it is offered. */
export const MONEY_ICONS = {
  deposit: ArrowDownToLine,
  withdraw: ArrowUpFromLine,
  transfer: ArrowLeftRight,
  buy: ShoppingBag,
} as const;
