import type { FuturesPosition } from '@/data/futures/account';
import { targetChanges } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { sizesOrTell } from '../sending/sizesOrTell';
import { AdditionSheet } from '../sheets/AdditionSheet';
import { ClosingSheet } from '../sheets/ClosingSheet';
import { MarginSheet } from '../sheets/MarginSheet';
import { openPositionSheet } from '../sheets/openPositionSheet';
import type { PositionTargetsProps } from '../targets/PositionTargets';
import { TargetSheet } from '../targets/TargetSheet';
import { warnOfClosingOrders, warnOfTargets } from './orderTips';

export const openMargin = (position: FuturesPosition) =>
  openPositionSheet(position, (props) => <MarginSheet {...props} />, {
    changes: ['margin'],
    title: l10nTranslate('trade_setMargin'),
  });

export const openAddition = (position: FuturesPosition) =>
  openPositionSheet(position, (props) => <AdditionSheet {...props} />, {
    changes: ['addition'],
    label: l10nTranslate('trade_addPosition'),
  });

export async function openClosing(position: FuturesPosition) {
  if (!(await warnOfTargets(position))) return;
  await openPositionSheet(position, (props) => <ClosingSheet {...props} />, {
    changes: ['partialClose'],
    title: l10nTranslate('trade_partialClose'),
  });
}

export async function openTargets(
  position: FuturesPosition,
  begun?: PositionTargetsProps['begun'],
) {
  if (!sizesOrTell() || !(await warnOfClosingOrders(position))) return;
  await openPositionSheet(position, (props) => <TargetSheet {...props} begun={begun} />, {
    changes: [...targetChanges('whole'), ...targetChanges('part'), 'trailingStop'],
    title: l10nTranslate('trade_tpsl'),
    height: 'full',
    padding: 'none',
    scroll: false,
  });
}
