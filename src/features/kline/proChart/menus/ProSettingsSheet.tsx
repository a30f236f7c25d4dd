/*
 * Opens the settings menu of the pro chart, whose tiles switch automatic saving, change the chart
 * type or lead to a second sheet with display options. Each tile closes the menu before it acts.
 * Auto-save is a stored setting of the app, while the chart type and the display options belong to
 * the chart page: they are sent as commands through the controller and read back from the state
 * that the page reports.
 */
import { ChartCandlestick, Save, SlidersHorizontal } from 'lucide-react';
import { useStore } from 'zustand';
import { useStoredSetting } from '@/platform/storage';
import { l10nTranslate, useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { OptionTileGrid } from '@/ui-kit/OptionGrid/OptionTileGrid';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { ProChartController } from '../page/ProChartController';
import { chartAutoSave } from '../page/savedCharts';
import { chooseChartType } from './ChartTypeMenu';

interface MenuProps {
  readonly controller: ProChartController;
  readonly onDone: () => void;
}

function ProChartSettingsMenu({ controller, onDone }: MenuProps) {
  const t = useText();
  const isSaving = useStoredSetting(chartAutoSave);
  // Closes the menu first, so that the next sheet doesn't open on top of it. Nothing waits for the
  // promise, which is why `void` discards it.
  const closeAndRun = (run: (chart: ProChartController) => Promise<void>) => {
    onDone();
    void run(controller);
  };
  return (
    <OptionTileGrid
      items={[
        {
          icon: Save,
          label: t('market_autoSaveLayout'),
          selected: isSaving,
          onClick: () => {
            onDone();
            toggleSaving(controller);
          },
        },
        {
          icon: ChartCandlestick,
          label: t('market_kline'),
          selected: false,
          onClick: () => closeAndRun(changeType),
        },
        {
          icon: SlidersHorizontal,
          label: t('market_chartSettings'),
          selected: false,
          onClick: () => closeAndRun(openProperties),
        },
      ]}
    />
  );
}

export const openProSettings = (controller: ProChartController) =>
  openSheet<void>({
    title: l10nTranslate('market_proEdition'),
    content: (close) => <ProChartSettingsMenu controller={controller} onDone={() => close()} />,
  });

function toggleSaving({ savedCharts }: ProChartController) {
  const isSaving = !chartAutoSave.get();
  // The order matters: if the setting can't be stored, `&&` skips `saveAll`. Turning auto-save off
  // needs only the stored setting, while turning it on also needs the current charts to be saved,
  // or the user gets the warning.
  const isStored = chartAutoSave.set(isSaving) && (!isSaving || savedCharts.saveAll());
  if (!isStored) showToast(l10nTranslate('market_autoSaveLayoutFailure'), 'warning');
  else if (isSaving) showToast(l10nTranslate('market_autoSaveLayoutOpen'), 'success');
  else showToast(l10nTranslate('market_autoSaveLayoutClose'), 'success');
}

async function changeType(controller: ProChartController) {
  const type = await chooseChartType(controller.state.getState().chart?.layout.type);
  // Must compare with `undefined`, not test for truth: 0 is a valid number in `CHART_TYPES` (bars)
  // and would be dropped.
  if (type !== undefined) controller.call('setChartType', type);
}

function ChartProperties({ controller }: { readonly controller: ProChartController }) {
  const t = useText();
  // Subscribes to the page's reports, so the rows show what the chart really uses, even if it
  // changes while the sheet is open. `toggleAutoScale` carries no value because the page flips its
  // own state, whereas `changeLayout` sends just the field that changes.
  const chart = useStore(controller.state, (state) => state.chart);
  if (!chart) return null;
  const { isAutoScale, layout } = chart;
  return (
    <>
      <CheckRow checked={isAutoScale} onChange={() => controller.call('toggleAutoScale')}>
        {t('kline_autoScale')}
      </CheckRow>
      <CheckRow
        checked={layout.showsGrid}
        onChange={(showsGrid) => controller.call('changeLayout', { showsGrid })}
      >
        {t('kline_gridLines')}
      </CheckRow>
      <CheckRow
        checked={layout.showsScale}
        onChange={(showsScale) => controller.call('changeLayout', { showsScale })}
      >
        {t('kline_yAxisPriceScale')}
      </CheckRow>
    </>
  );
}

const openProperties = (controller: ProChartController) =>
  openSheet<void>({
    title: l10nTranslate('market_chartSettings'),
    content: () => <ChartProperties controller={controller} />,
  });
