/*
 * Row of a list in which the user picks positions to redeem. Selection and amounts live in the
 * shared `selection` object, so the row only reads from it and reports changes to it. For flexible
 * positions a button opens a sheet to edit the amount, and the saved amount goes back into the
 * selection.
 */
import { PencilLine } from 'lucide-react';
import { useId } from 'react';
import type { EarnPosition } from '@/data/earn';
import { useText } from '@/texts';
import { Checkbox } from '@/ui-kit/CheckRow/Checkbox';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { formatEarnAmount } from '@/views/earn';
import { editAmount } from './editAmount';
import type { PositionSelection } from './usePositionSelection';

interface PositionChoiceProps {
  /**
   * Passed whole to the methods of the selection, which use it to tell the rows apart.
   */
  readonly position: EarnPosition;
  readonly selection: PositionSelection;
}

/**
 * Row to select a position that the user wants to redeem. A flexible position can be redeemed in
 * part, a fixed one only completely.
 */
export function PositionChoice({ position, selection }: PositionChoiceProps) {
  const t = useText();
  // Ties the label to the checkbox, so that a tap on the icon, name or amount toggles the
  // selection too. The edit button stands outside the label, so tapping it doesn't.
  const id = useId();
  const { symbol, icon, productName, productType, totalAmount } = position;
  // Can be null, in which case the row doesn't count as a part. With a total of 100, an amount of
  // 40 adds a second line with the total, and an amount of 100 doesn't.
  const amount = selection.amountOf(position);
  // Show the total as well: users who redeem all positions must notice that part of this one stays.
  const isPart = totalAmount !== null && amount?.lt(totalAmount) === true;
  // Waits until the sheet is closed. Without a saved amount the selection keeps the one it had.
  // The button gets this handler only if the total is known, as no amount could be saved
  // otherwise.
  const edit = async () => {
    const newAmount = await editAmount(position, amount);
    if (newAmount) selection.setAmount(position, newAmount);
  };
  return (
    <div className="flex min-h-14 items-center gap-3">
      <label htmlFor={id} className="flex min-h-14 min-w-0 flex-1 items-center gap-3">
        <Checkbox
          id={id}
          checked={selection.isSelected(position)}
          onChange={(isSelected) => selection.select([position], isSelected)}
        />
        <CoinIcon coin={symbol} source={icon} size={24} />
        <span className="flex min-w-0 flex-1 flex-wrap justify-between gap-x-3 text-14">
          <span className="font-medium">{productName}</span>
          <ShrinkText min={10} className="ms-auto tabular-nums">
            <bdi>{formatEarnAmount(amount)}</bdi>
          </ShrinkText>
          {isPart && (
            <span className="w-full text-end text-12 text-tertiary tabular-nums">
              {t('assets_redeemEditTotal')} <bdi>{formatEarnAmount(totalAmount)}</bdi>
            </span>
          )}
          {selection.exceeds(position) && (
            <span className="w-full text-end text-12 text-danger">
              {t('assets_exceedRedeemAvailable')}
            </span>
          )}
        </span>
      </label>
      {productType === 'FLEXIBLE' && (
        <IconButton
          icon={PencilLine}
          size="small"
          label={t('assets_editBalance')}
          onClick={totalAmount === null ? undefined : edit}
          className="text-tertiary"
        />
      )}
    </div>
  );
}
