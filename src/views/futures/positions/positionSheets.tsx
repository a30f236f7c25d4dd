import type { FuturesPosition } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { sizesOrTell } from '../sending/sizesOrTell';
import { AdditionSheet } from '../sheets/AdditionSheet';
import { ClosingSheet } from '../sheets/ClosingSheet';
import { MarginSheet } from '../sheets/MarginSheet';
import { openPositionSheet } from '../sheets/openPositionSheet';
import { TargetSheet } from '../targets/TargetSheet';
import { warnOfClosingOrders, warnOfTargets } from './orderTips';

export const openMargin = (position: FuturesPosition) =>
  openPositionSheet(position, MarginSheet, { title: l10nTranslate('trade_setMargin') });

export const openAddition = (position: FuturesPosition) =>
  openPositionSheet(position, AdditionSheet, { label: l10nTranslate('trade_addPosition') });

export async function openClosing(position: FuturesPosition) {
  if (!(await warnOfTargets(position))) return;
  await openPositionSheet(position, ClosingSheet, { title: l10nTranslate('trade_partialClose') });
}

export async function openTargets(position: FuturesPosition) {
  if (!sizesOrTell() || !(await warnOfClosingOrders(position))) return;
  await openPositionSheet(position, TargetSheet, {
    title: l10nTranslate('trade_tpsl'),
    height: 'full',
    padding: 'none',
    scroll: false,
  });
}
