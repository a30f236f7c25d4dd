/*
 * Renders one coin as a button with its icon and names, and at the end a detail that depends on
 * the purpose. A paused coin gets a tag and can't be pressed, whatever the purpose. Otherwise a
 * deposit shows the minimum amount, or `--` if it is null, and a withdrawal shows the balance. For
 * a transfer or a new address the end stays empty.
 */
import { useAmountMask, useFiatValue } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Tag } from '@/ui-kit/Tag/Tag';
import type { CoinPurpose } from '@/views/coins';
import type { CoinChoice } from '../coinChoices';

interface CoinRowProps {
  purpose: CoinPurpose;
  choice: CoinChoice;
  onChoose: (choice: CoinChoice) => void;
}

export function CoinRow({ purpose, choice, onChoose }: CoinRowProps) {
  const t = useText();
  const { coin, isPaused } = choice;
  // Can be missing, so the uses below allow for it: the icon gets no source, and the balance falls
  // back to 4 decimals.
  const info = useCoin(coin.coinName);
  return (
    <PressableSurface
      disabled={isPaused}
      onClick={() => onChoose(choice)}
      className="flex h-15 w-full items-center gap-3 px-4 text-start"
    >
      <CoinIcon coin={coin.coinName} source={info?.icon} size={32} />
      <span className={`min-w-0 flex-1 ${isPaused ? 'text-tertiary' : ''}`}>
        <span className="block truncate font-medium text-14">{coin.showName}</span>
        <span className={`block truncate text-12 ${isPaused ? '' : 'text-secondary'}`}>
          {coin.fullName}
        </span>
      </span>
      {isPaused ? (
        <Tag>{t(purpose === 'withdraw' ? 'assets_withdrawPaused' : 'assets_depositPaused')}</Tag>
      ) : purpose === 'deposit' ? (
        <bdi className="text-12 text-secondary tabular-nums">
          {coin.depositMin === null
            ? '--'
            : formatDecimal(coin.depositMin, undefined, { trimZeros: true })}
        </bdi>
      ) : (
        purpose === 'withdraw' && <Balance choice={choice} decimals={info?.showPrecision ?? 4} />
      )}
    </PressableSurface>
  );
}

/**
 * A component of its own so that its hooks run only in rows that show a balance, and not for each
 * deposit row.
 */
function Balance({ choice: { coin }, decimals }: { choice: CoinChoice; decimals: number }) {
  const maskAmount = useAmountMask();
  // Converted from the coin's value in USDT, not from its amount. The `≈` is put inside the masked
  // text below, so it is masked together with the value.
  const fiatValue = useFiatValue(coin.usdtValuatin, 'USDT', 2);
  return (
    <span className="shrink-0 text-end tabular-nums" dir="ltr">
      <span className="block font-medium text-14">
        {maskAmount(formatDecimal(coin.normalBalance, decimals))}
      </span>
      <span className="block text-12 text-secondary">{maskAmount(`≈ ${fiatValue}`)}</span>
    </span>
  );
}
