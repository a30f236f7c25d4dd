import {
  ArrowDownToLine,
  ArrowLeftRight,
  ArrowUpFromLine,
  ScrollText,
  ShoppingBag,
} from 'lucide-react';

/** Keeps the icon of an action the same wherever it is offered. */
export const ASSET_ACTION_ICONS = {
  deposit: ArrowDownToLine,
  withdraw: ArrowUpFromLine,
  transfer: ArrowLeftRight,
  buy: ShoppingBag,
  records: ScrollText,
} as const;
