/*
 * Opens a sheet with shortcuts for the chart: two actions and two switches for labels. The actions
 * go through the controller, while the switches write to the `chartLabels` store, which is shared
 * outside this sheet. Every tap closes the sheet, and the promise carries no value, because the
 * effects happen directly.
 */
import { ChartCandlestick, RotateCcw, Tags, Timer } from 'lucide-react';
import { useStore } from 'zustand';
import { l10nTranslate, useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { OptionTileGrid } from '@/ui-kit/OptionGrid/OptionTileGrid';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { chartLabels } from '../page/chartLabels';
import type { ProChartController } from '../page/ProChartController';
import { openIndicators } from './IndicatorSheet';

interface CommonFunctionsProps {
  readonly controller: ProChartController;
  readonly onDone: () => void;
}

function CommonFunctions({ controller, onDone }: CommonFunctionsProps) {
  const t = useText();
  // Subscribes to the store, so the tiles show the current state of each label.
  const labels = useStore(chartLabels);
  const toggle = (label: keyof typeof labels) => {
    // Zustand merges this object into the state, so the other label keeps its value.
    chartLabels.setState({ [label]: !labels[label] });
    onDone();
  };
  // Closes this sheet first, because both actions open a dialog or sheet of their own. Doesn't
  // wait for the action to end.
  const closeAndRun = (run: (chart: ProChartController) => Promise<void>) => {
    onDone();
    void run(controller);
  };
  return (
    <>
      <h3 className="mb-2 text-12 text-tertiary">{t('kline_general')}</h3>
      <OptionTileGrid
        items={[
          {
            icon: RotateCcw,
            label: t('kline_resetChart'),
            selected: false,
            // Only asks at first: the chart is reset after the user confirms.
            onClick: () => closeAndRun(resetChart),
          },
          {
            icon: ChartCandlestick,
            label: t('kline_technicalIndicators'),
            selected: false,
            onClick: () => closeAndRun(openIndicators),
          },
        ]}
      />
      <h3 className="mt-4 mb-2 text-12 text-tertiary">{t('kline_other')}</h3>
      <OptionTileGrid
        items={[
          {
            icon: Timer,
            label: t('kline_countdown'),
            selected: labels.showsCountdown,
            onClick: () => toggle('showsCountdown'),
          },
          {
            icon: Tags,
            label: t('kline_highLowPriceLabel'),
            selected: labels.showsHighLow,
            onClick: () => toggle('showsHighLow'),
          },
        ]}
      />
    </>
  );
}

export const openCommonFunctions = (controller: ProChartController) =>
  openSheet<void>({
    title: l10nTranslate('market_commonFunctions'),
    // The wrapper calls `close` without a result, as the sheet has none.
    content: (close) => <CommonFunctions controller={controller} onDone={() => close()} />,
  });

/** Asks for confirmation, because this deletes all drawings and settings for the symbol. */
async function resetChart(controller: ProChartController) {
  // The sheet is already closed by now, so a user who cancels returns to the unchanged chart.
  const isConfirmed = await confirm({
    title: l10nTranslate('market_resetChat'),
    message: l10nTranslate('market_resetChatContent'),
    cancelText: l10nTranslate('common_cancel'),
  });
  if (isConfirmed) controller.reset();
}
