import { countPositions, type FuturesPosition } from '@/data/futures/account';
import { closeAllPositionsAction } from '@/data/futures/orders';
import { checkFuturesAccountOpen } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { useChangePosition } from '@/views/futures';
import { FILTERS, type PositionFilter } from './positionFilter';

interface PositionListHeaderProps {
  /** All positions of the account, including those hidden by the filter. */
  readonly positions: readonly FuturesPosition[];
  readonly filter: PositionFilter;
  readonly onFilter: (filter: PositionFilter) => void;
}

/** Filter for the positions, and a button that closes all of them. */
export function PositionListHeader({ positions, filter, onFilter }: PositionListHeaderProps) {
  const t = useText();
  const closeAllAction = closeAllPositionsAction(positions);
  const { send, isSending } = useChangePosition(closeAllAction.key);
  async function closeAll() {
    if (!checkFuturesAccountOpen()) return;
    const isConfirmed = await confirm({
      title: t('trade_closeAll'),
      message: t('trade_closeAllCount', { count: countPositions() }),
      confirmText: t('trade_confirm'),
      cancelText: t('trade_cancel'),
    });
    if (isConfirmed) await send(closeAllAction, { closes: true });
  }
  return (
    <div className="flex h-13 items-center justify-between gap-3">
      <DropdownSelector
        title={t('trade_select')}
        options={FILTERS.map(({ text }) => t(text))}
        selected={FILTERS.findIndex((option) => option.filter === filter)}
        onSelect={(index) => onFilter(FILTERS[index]?.filter ?? 'all')}
      />
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        label={t('trade_closeAll')}
        loading={isSending}
        onClick={closeAll}
        className={positions.length === 0 ? 'invisible' : ''}
      />
    </div>
  );
}
