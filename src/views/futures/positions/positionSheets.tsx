/*
 * Opens the sheets that change a position: margin, addition, partial close and targets. Each
 * function gives `openPositionSheet` the position, a function that renders the sheet, and the
 * kinds of changes that the sheet can make. Partial closes and targets compete for the same
 * position, so each of the two first warns if the other is already there, and opens its sheet only
 * if the user continues.
 */
import type { FuturesPosition } from '@/data/futures/account';
import { targetChanges } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { hasContractSizesOrNotify } from '../sending/hasContractSizesOrNotify';
import { ClosingSheet } from '../sheets/ClosingSheet';
import { IncreasePositionSheet } from '../sheets/IncreasePositionSheet';
import { MarginSheet } from '../sheets/MarginSheet';
import { openPositionSheet } from '../sheets/openPositionSheet';
import type { PositionTargetsFormProps } from '../targets/PositionTargetsForm';
import { TargetSheet } from '../targets/TargetSheet';
import { confirmIfHasClosingOrders, confirmIfHasTargets } from './closingWarnings';

export const openMarginSheet = (position: FuturesPosition) =>
  openPositionSheet(position, (props) => <MarginSheet {...props} />, {
    changes: ['margin'],
    title: l10nTranslate('trade_setMargin'),
  });

export const openIncreaseSheet = (position: FuturesPosition) =>
  openPositionSheet(position, (props) => <IncreasePositionSheet {...props} />, {
    changes: ['addition'],
    label: l10nTranslate('trade_addPosition'),
  });

export async function openClosingSheet(position: FuturesPosition) {
  if (!(await confirmIfHasTargets(position))) return;
  await openPositionSheet(position, (props) => <ClosingSheet {...props} />, {
    changes: ['partialClose'],
    title: l10nTranslate('trade_partialClose'),
  });
}

/**
 * One sheet covers targets for the whole position, for a part of it and trailing stops, so the
 * changes of all three are listed. `unsavedInput` is handed on to the form.
 */
export async function openTargetSheet(
  position: FuturesPosition,
  unsavedInput?: PositionTargetsFormProps['unsavedInput'],
) {
  // The check of contract sizes comes first, so that nobody has to answer a warning for a sheet
  // that can't open anyway.
  if (!hasContractSizesOrNotify() || !(await confirmIfHasClosingOrders(position))) return;
  await openPositionSheet(
    position,
    (props) => <TargetSheet {...props} unsavedInput={unsavedInput} />,
    {
      changes: [...targetChanges('whole'), ...targetChanges('part'), 'trailingStop'],
      title: l10nTranslate('trade_tpsl'),
      height: 'full',
      padding: 'none',
      scroll: false,
    },
  );
}
