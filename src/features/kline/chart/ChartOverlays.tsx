import { ChevronsRight } from 'lucide-react';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import type { CandleErrorState } from './useLoadCandles';

export const Watermark = () => (
  <span
    aria-hidden
    className="absolute bottom-2 left-9 flex items-center gap-1.5 font-bold text-14 opacity-15 grayscale"
  >
    <BrandMark size={18} />
    Tembix
  </span>
);

interface ToNewestButtonProps {
  readonly onClick: () => void;
}

/** Displayed when the chart is scrolled away from the newest candle. */
export function ToNewestButton({ onClick }: ToNewestButtonProps) {
  const t = useText();
  return (
    <IconButton
      icon={ChevronsRight}
      size="small"
      filled
      label={t('kline_toNewest')}
      onClick={onClick}
      className="!absolute right-16 bottom-2 text-secondary opacity-80"
    />
  );
}

interface CandleStatusProps {
  readonly errorState: CandleErrorState;
  readonly loading: 'none' | 'initLoading' | 'loadMore' | 'loadingMore';
  readonly isEmpty: boolean;
  /** Height of the whole chart, in pixels. */
  readonly height: number;
}

/**
 * Loading or error state of the candles. The spinner is centred for the first candles, and at the
 * left edge for older ones, where they will appear.
 */
export function CandleStatus({ errorState, height, isEmpty, loading }: CandleStatusProps) {
  const t = useText();
  if (errorState.isFailed && isEmpty) {
    return (
      <div style={{ height }} className="absolute inset-x-0 top-0 grid place-items-center bg-page">
        <FailedState compact onRetry={errorState.retry} />
      </div>
    );
  }
  if (errorState.isFailed) {
    return (
      <p className="!pointer-events-none absolute inset-x-16 bottom-2 flex justify-center">
        <span className="rounded-lg bg-fill px-3 py-1.5 text-center text-11">
          {t('kline_retrying')}
        </span>
      </p>
    );
  }
  if (loading !== 'initLoading' && loading !== 'loadingMore') return null;
  return (
    <span
      data-testid="loadingView"
      className={`!pointer-events-none absolute inset-4 flex items-center text-secondary ${loading === 'initLoading' ? 'justify-center' : ''}`}
    >
      <Spinner size={18} />
    </span>
  );
}
