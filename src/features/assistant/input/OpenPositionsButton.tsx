import { ChartNoAxesGantt } from 'lucide-react';
import {
  type FuturesPosition,
  useFuturesPositions,
  useLiveFuturesAccount,
  usePositionProfit,
  useTotalProfit,
} from '@/data/futures/account';
import type { NullableDecimal } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { go, mainLocation } from '@/navigation';
import { useHasFuturesAccount, useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { usePanel } from '../panel/PanelContext';
import { ButtonPanel } from './ButtonPanel';
import { useOpenSignIn } from './useOpenSignIn';

const signed = (text: string) => (text.startsWith('-') ? text : `+${text}`);

const profitText = (profit: NullableDecimal) =>
  profit ? signed(formatDecimal(profit, 2, { trimZeros: true })) : '--';

const rateText = (share: NullableDecimal) =>
  share ? `${signed(formatDecimal(share.times(100), 2))}%` : '--';

const NO_POSITIONS: readonly FuturesPosition[] = [];

/**
 * Button whose colour shows whether the open positions make a profit. Opens a list of them, with
 * links to their contracts.
 */
export function OpenPositionsButton() {
  const t = useText();
  const openSignIn = useOpenSignIn();
  const isSignedIn = useIsSignedIn();
  const hasFuturesAccount = useHasFuturesAccount();
  useLiveFuturesAccount();
  const livePositions = useFuturesPositions();
  // Without a futures account there are no positions to load.
  const positions = hasFuturesAccount ? livePositions : NO_POSITIONS;
  const totalProfit = useTotalProfit(positions ?? NO_POSITIONS);
  return (
    <ButtonPanel
      align="end"
      label={t('ai_positions')}
      openInstead={isSignedIn ? undefined : openSignIn}
      trigger={
        <IconButton
          icon={ChartNoAxesGantt}
          label={t('ai_positions')}
          // Without `onClick`, the button would be disabled.
          onClick={() => {}}
          className={totalProfit ? priceChangeColour(totalProfit.isNegative() ? '-1' : '1') : ''}
        />
      }
    >
      {(close) => <PositionList positions={positions} onClose={close} />}
    </ButtonPanel>
  );
}

interface PositionListProps {
  /** Undefined until the positions have loaded. */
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
            <Profit position={position} />
          </PressableSurface>
        </li>
      ))}
    </ul>
  );
}

function Profit({ position }: { readonly position: FuturesPosition }) {
  const { profit, returnRate } = usePositionProfit(position);
  return (
    <span
      dir="ltr"
      className={`text-12 tabular-nums ${priceChangeColour(profit) ?? 'text-tertiary'}`}
    >
      {profitText(profit)} ({rateText(returnRate)})
    </span>
  );
}
