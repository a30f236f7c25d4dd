import { RotateCcw } from 'lucide-react';
import { useText } from '@/texts';
import type { ChartController } from '@/ui-kit/chart';
import { IconButton } from '@/ui-kit/IconButton/IconButton';

/** Back to the newest candles, with prices that fit the chart: a hand-made scale goes no other way. */
export function ResetButton({ chart }: { readonly chart: ChartController }) {
  const t = useText();
  return (
    <IconButton
      icon={RotateCcw}
      size="small"
      label={t('kline_resetView')}
      onClick={() => chart.view.resetToLatest()}
      className="text-secondary"
    />
  );
}
