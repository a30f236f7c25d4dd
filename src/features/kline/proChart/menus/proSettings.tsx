/*
 * Builds the pro chart's menu sheet and the properties sheet that it leads to. Both get the same
 * controller as `page` and talk to the chart only through its `call` method. Values to display
 * come from the controller's store, which is filled by the chart page, so a changed row takes
 * effect by a round trip: command to the page, new state back, new render.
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
  readonly page: ProChartController;
  readonly onDone: () => void;
}

function ProChartSettingsMenu({ page, onDone }: MenuProps) {
  const t = useText();
  const isSaving = useStoredSetting(chartAutoSave);
  // Takes the follow-up step as a function, so that the menu is already told to close when the
  // next sheet is requested. The result isn't awaited.
  const open = (next: (of: ProChartController) => Promise<void>) => {
    onDone();
    void next(page);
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
            toggleSaving(page);
          },
        },
        {
          icon: ChartCandlestick,
          label: t('market_kline'),
          selected: false,
          onClick: () => open(changeType),
        },
        {
          icon: SlidersHorizontal,
          label: t('market_chartSettings'),
          selected: false,
          onClick: () => open(openProperties),
        },
      ]}
    />
  );
}

export const openProSettings = (page: ProChartController) =>
  openSheet<void>({
    title: l10nTranslate('market_proEdition'),
    content: (close) => <ProChartSettingsMenu page={page} onDone={() => close()} />,
  });

function toggleSaving({ saved }: ProChartController) {
  // The negation makes this the new value, not the current one: a stored `true` gives `false`. It
  // is read at the tap, independently of the value rendered in the menu.
  const isSaving = !chartAutoSave.get();
  const isKept = chartAutoSave.set(isSaving) && (!isSaving || saved.saveAll());
  if (!isKept) showToast(l10nTranslate('market_autoSaveLayoutFailure'), 'warning');
  else if (isSaving) showToast(l10nTranslate('market_autoSaveLayoutOpen'), 'success');
  else showToast(l10nTranslate('market_autoSaveLayoutClose'), 'success');
}

async function changeType(page: ProChartController) {
  // Reads the current type once, without subscribing, to pass it to the chooser. It is `undefined`
  // while the page hasn't reported a chart.
  const type = await chooseChartType(page.state.getState().chart?.layout.type);
  // `undefined` means that there is nothing to change. Type 0 must still pass, so a plain truth
  // test would be wrong here.
  if (type !== undefined) page.call('setChartType', type);
}

function ChartProperties({ page }: { readonly page: ProChartController }) {
  const t = useText();
  const chart = useStore(page.state, (state) => state.chart);
  // The controller's state starts with a null chart and returns to it on a reset, so the sheet can
  // be open with nothing to show.
  if (!chart) return null;
  // `isAutoScale` sits beside the layout, not in it, and so has its own command, which takes no
  // value. The other two rows each send a partial layout with their one field.
  const { isAutoScale, layout } = chart;
  return (
    <>
      <CheckRow checked={isAutoScale} onChange={() => page.call('toggleAutoScale')}>
        {t('kline_autoScale')}
      </CheckRow>
      <CheckRow
        checked={layout.showsGrid}
        onChange={(showsGrid) => page.call('changeLayout', { showsGrid })}
      >
        {t('kline_gridLines')}
      </CheckRow>
      <CheckRow
        checked={layout.showsScale}
        onChange={(showsScale) => page.call('changeLayout', { showsScale })}
      >
        {t('kline_yAxisPriceScale')}
      </CheckRow>
    </>
  );
}

const openProperties = (page: ProChartController) =>
  openSheet<void>({
    title: l10nTranslate('market_chartSettings'),
    content: () => <ChartProperties page={page} />,
  });
