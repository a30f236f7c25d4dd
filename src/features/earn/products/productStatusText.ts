/*
 * Translates the status of a product, with "--" for null.
 */
import type { EarnProductStatus } from '@/data/earn';
import { l10nTranslate } from '@/texts';

const STATUSES: Readonly<Partial<Record<EarnProductStatus, string>>> = {
  PENDING: 'assets_productStatusPending',
  SUBSCRIBING: 'assets_ordersTabInProgress',
  COMPLETED: 'assets_productStatusCompleted',
  OFF_SHELF: 'assets_productStatusOffShelf',
};

export function productStatusText(status: EarnProductStatus | null): string {
  // A status without an entry ends up as "--" too, as the table is partial.
  const key = status && STATUSES[status];
  return key ? l10nTranslate(key) : '--';
}
