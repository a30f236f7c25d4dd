/*
 * Edits the configuration that the chart controller holds. The controls read their values from the
 * controller's store and write changes back through the controller, with no draft and no save
 * step, so the chart and the sheet share one state. The height slider is left out for an enlarged
 * chart.
 */
import { useStore } from 'zustand';
import { l10nTranslate, useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import type { ChartController } from '@/ui-kit/chart';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/**
 * Upper end of the height slider, unless the chart is already taller: at a height of 900, the
 * maximum becomes 900, so that the value stays within the range.
 */
const MAX_HEIGHT = 800;

interface ChartSettingsProps {
  readonly chart: ChartController;
  /** The height of an enlarged chart follows the page, so it can't be set. */
  readonly isEnlarged: boolean;
}

/**
 * Settings for the labels and height of the basic chart. Changes are visible immediately, behind
 * the sheet.
 */
function ChartSettings({ chart, isEnlarged }: ChartSettingsProps) {
  const t = useText();
  const { settings, state } = chart;
  // Subscribes to the configuration, so a checkbox shows its new state once the store has changed,
  // not by itself.
  const { candle, setting } = useStore(state, ({ config }) => config);
  // Sends the whole label with only `show` replaced, so its other fields go along unchanged. For
  // example, `toggleLabel('high', false)` passes `{ high: { ...candle.high, show: false } }`.
  const toggleLabel = (label: 'latest' | 'high' | 'low', show: boolean) =>
    settings.changeCandle({ [label]: { ...candle[label], show } });
  return (
    <>
      <h3 className="font-medium text-14">{t('kline_chartDisplay')}</h3>
      <div className="mt-1 grid grid-cols-2">
        <CheckRow checked={candle.latest.show} onChange={(show) => toggleLabel('latest', show)}>
          {t('market_klineLatestPrice')}
        </CheckRow>
        <CheckRow
          checked={candle.showCountDown}
          onChange={(showCountDown) => settings.changeCandle({ showCountDown })}
        >
          {t('kline_countdownLabel')}
        </CheckRow>
        <CheckRow checked={candle.high.show} onChange={(show) => toggleLabel('high', show)}>
          {t('kline_highestPrice')}
        </CheckRow>
        <CheckRow checked={candle.low.show} onChange={(show) => toggleLabel('low', show)}>
          {t('kline_lowestPrice')}
        </CheckRow>
        <CheckRow
          checked={setting.showYAxisTick}
          onChange={(showYAxisTick) => settings.changeSetting({ showYAxisTick })}
        >
          {t('kline_yAxisPriceScale')}
        </CheckRow>
      </div>
      {!isEnlarged && <ChartHeight chart={chart} />}
    </>
  );
}

/**
 * Changes the height alone. `setMainSize` takes both dimensions, so the current width is passed
 * back as it is.
 */
function ChartHeight({ chart }: { readonly chart: ChartController }) {
  const t = useText();
  const { mainMinSize, mainRect } = useStore(chart.state, ({ config }) => config.setting);
  // The rectangle starts at 0, 0.
  const { bottom: height, right: width } = mainRect;
  return (
    <>
      <h3 className="mt-4 mb-3 font-medium text-14">{t('kline_chartHeight')}</h3>
      <PercentStepSlider
        label={t('kline_chartHeight')}
        value={height}
        min={mainMinSize.height}
        max={Math.max(MAX_HEIGHT, height)}
        marks={[]}
        unit=""
        onChange={(next) => chart.setMainSize({ width, height: next })}
      />
    </>
  );
}

/**
 * A plain function, not a component, so the title comes from `l10nTranslate` instead of the
 * `useText` hook.
 */
export const openChartSettings = (chart: ChartController, isEnlarged: boolean) =>
  openSheet<void>({
    title: l10nTranslate('market_basicEdition'),
    content: () => <ChartSettings chart={chart} isEnlarged={isEnlarged} />,
  });
