/*
 * Offers the row of buttons with which a position is changed. Three of them open a sheet that
 * deals with the rest, while closing the whole position is sent from here, after a confirmation if
 * the user's settings ask for one. The button for it shows the pending request.
 */
import { type FuturesPosition, orderConfirmations } from '@/data/futures/account';
import { closePositionAction, closePositionKey } from '@/data/futures/orders';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { positionName } from '../labels/positionName';
import { useChangePosition } from '../sending/useChangePosition';
import { openClosingSheet, openIncreaseSheet, openTargetSheet } from './positionSheets';

export function PositionActions({ position }: { readonly position: FuturesPosition }) {
  const t = useText();
  // The key contains the position's id, so the sending state belongs to this position and not to
  // its neighbours in a list.
  const { send, isSending } = useChangePosition(closePositionKey(position.id));
  async function closeAtMarket() {
    // With the setting off, the `||` ends here and no dialog opens. Otherwise the dialog's answer
    // decides, and nothing is sent when the user declines.
    const isConfirmed =
      !orderConfirmations.closeAll.get() ||
      (await confirm({
        message: t('trade_marketCloseAllConfirmTips', { position: positionName(position) }),
        confirmText: t('trade_confirm'),
        cancelText: t('trade_cancel'),
      }));
    if (isConfirmed) await send(closePositionAction(position), { closes: true });
  }
  // `text` is both the translation key and the React key, so it must be unique in this list. Only
  // the last action sets `isBusy`, as the sheets aren't covered by `isSending`.
  const actions = [
    { text: 'trade_tpsl', onClick: () => openTargetSheet(position) },
    { text: 'trade_addPosition', onClick: () => openIncreaseSheet(position) },
    { text: 'trade_partialClose', onClick: () => openClosingSheet(position) },
    { text: 'trade_closeWhole', onClick: closeAtMarket, isBusy: isSending },
  ];
  return (
    <div className="grid grid-cols-4 gap-2 max-[359px]:grid-cols-2">
      {actions.map(({ text, onClick, isBusy }) => (
        <Button
          key={text}
          kind="tonal"
          size="extraSmall"
          label={t(text)}
          loading={isBusy}
          onClick={onClick}
          className="px-0.5!"
        />
      ))}
    </div>
  );
}
