import {
  closingOf,
  type FuturesPosition,
  holdingOf,
  orderConfirmations,
  positionKey,
} from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { contractFigures } from '../labels/contractFigures';
import { sideWord } from '../labels/positionWords';
import { useChangePosition } from '../sending/useChangePosition';
import { openAddition, openClosing, openTargets } from './positionSheets';

/** Enough to tell it from others of the same contract: "BTCUSDT Long 20X, 0.4 BTC". */
function nameOf(position: FuturesPosition, t: (key: string) => string): string {
  const { symbol, orderSide, leverageLevel } = position;
  const contract = findSymbol('future', symbol);
  const size = contractFigures(contract).coins(holdingOf(position, contract).quantity ?? null);
  const side = t(sideWord({ buys: orderSide === 'BUY' }));
  return `${symbol} ${side} ${leverageLevel}X, ${size} ${contract?.base ?? ''}`.trim();
}

/** What can be done about a position. */
export function PositionActions({ position }: { readonly position: FuturesPosition }) {
  const t = useText();
  const { send, isSending } = useChangePosition(positionKey(position.id));
  async function closeAtMarket() {
    const isAgreed =
      !orderConfirmations.closeAll.get() ||
      (await confirm({
        message: t('trade_marketCloseAllConfirmTips', { position: nameOf(position, t) }),
        confirmText: t('trade_confirm'),
        cancelText: t('trade_cancel'),
      }));
    if (isAgreed) await send(closingOf(position), { closes: true });
  }
  const actions = [
    { text: 'trade_tpsl', act: () => openTargets(position) },
    { text: 'trade_addPosition', act: () => openAddition(position) },
    { text: 'trade_partialClose', act: () => openClosing(position) },
    { text: 'trade_closeWhole', act: closeAtMarket, isBusy: isSending },
  ];
  return (
    <div className="grid grid-cols-4 gap-2 max-[359px]:grid-cols-2">
      {actions.map(({ text, act, isBusy }) => (
        <Button
          key={text}
          kind="tonal"
          size="extraSmall"
          label={t(text)}
          loading={isBusy}
          onClick={act}
          className="px-1!"
        />
      ))}
    </div>
  );
}
