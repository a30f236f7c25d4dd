import { ChartNoAxesGantt } from 'lucide-react';
import {
  type FuturesPosition,
  useFuturesPositions,
  useLiveFuturesAccount,
} from '@/data/futures/account';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { go, mainLocation } from '@/navigation';
import { useHasFuturesAccount, useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { usePanel } from '../panel/PanelContext';
import { ButtonPanel } from './ButtonPanel';
import { useSignIn } from './useSignIn';

const signed = (text: string) => (text.startsWith('-') ? text : `+${text}`);

const profitText = ({ unRealizedAmount }: FuturesPosition) =>
  unRealizedAmount === null
    ? '--'
    : signed(formatDecimal(unRealizedAmount, 2, { trimZeros: true }));

function rateText({ returnRate }: FuturesPosition) {
  const rate = tryParseDecimal(returnRate ?? '');
  return rate ? `${signed(formatDecimal(rate.times(100), 2))}%` : '--';
}

/** Whether all positions together win or lose; undefined without any, or while a part isn't known. */
function totalOf(positions: readonly FuturesPosition[]): Decimal | undefined {
  const profits = positions.map(({ unRealizedAmount }) => tryParseDecimal(unRealizedAmount ?? ''));
  if (profits.length === 0 || profits.includes(null)) return undefined;
  return profits.reduce<Decimal>((sum, profit) => sum.plus(profit ?? 0), new Decimal(0));
}

/** How the open positions stand, at a glance; a tap tells of each, the next one leads to its contract. */
export function OpenPositions() {
  const t = useText();
  const signIn = useSignIn();
  const isSignedIn = useIsSignedIn();
  const isOpen = useHasFuturesAccount();
  useLiveFuturesAccount();
  const live = useFuturesPositions();
  // Without a futures account there is nothing to wait for.
  const positions = isOpen ? live : [];
  const total = positions && totalOf(positions);
  return (
    <ButtonPanel
      align="end"
      label={t('ai_positions')}
      onOpen={isSignedIn ? undefined : signIn}
      trigger={
        <IconButton
          icon={ChartNoAxesGantt}
          label={t('ai_positions')}
          onClick={() => {}}
          className={total ? priceChangeColour(total.isNegative() ? '-1' : '1') : ''}
        />
      }
    >
      {(close) => <PositionList positions={positions} onClose={close} />}
    </ButtonPanel>
  );
}

interface PositionListProps {
  /** Undefined until they are known. */
  positions: readonly FuturesPosition[] | undefined;
  onClose: () => void;
}

function PositionList({ positions, onClose }: PositionListProps) {
  const t = useText();
  const panel = usePanel();
  const open = ({ symbol }: FuturesPosition) => {
    onClose();
    panel.close();
    go(mainLocation('futures'), { symbol });
  };
  if (!positions?.length) {
    return (
      <p className="w-56 py-4 text-center text-12 text-secondary">
        {positions ? t('ai_aiNoPositions') : t('kit_loading')}
      </p>
    );
  }
  return (
    <ul className="max-h-90 w-72 max-w-full overflow-y-auto py-1.5">
      {positions.map((position) => (
        <li key={position.id}>
          <PressableSurface
            onClick={() => open(position)}
            className="flex min-h-11 w-full flex-wrap items-center justify-between gap-x-2 px-3"
          >
            <bdi className="font-medium text-14">{position.symbol}</bdi>
            <span
              dir="ltr"
              className={`text-12 tabular-nums ${position.unRealizedAmount ? priceChangeColour(position.unRealizedAmount) : 'text-tertiary'}`}
            >
              {profitText(position)} ({rateText(position)})
            </span>
          </PressableSurface>
        </li>
      ))}
    </ul>
  );
}
