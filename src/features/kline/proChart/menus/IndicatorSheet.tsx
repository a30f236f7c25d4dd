/*
 * Lists the indicators on offer in a sheet, grouped by place, so that the user can turn each on or
 * off or open its settings. The selection comes from the layout that the chart page last reported
 * to the controller's store. A tap doesn't edit that state: it sends the changed list of ids with
 * `changeLayout`, and the buttons follow once the page reports its new layout.
 */
import { Settings2 } from 'lucide-react';
import { useStore } from 'zustand';
import type { ChartLayout } from '@/chartPage/ChartLayout';
import { l10nTranslate, useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { indicatorName, offeredIndicators } from '@/ui-kit/chart';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { ProChartController } from '../page/ProChartController';
import { openIndicatorSettings } from './IndicatorSettingsSheet';

/**
 * `place` is both a key of the chart's layout and the argument of `offeredIndicators`, so it must
 * be valid for both. The sections appear in this order.
 */
const PLACES = [
  { place: 'main', title: 'kline_overCandles' },
  { place: 'sub', title: 'kline_belowCandles' },
] as const;

function Indicators({ controller }: { readonly controller: ProChartController }) {
  const t = useText();
  const layout = useStore(controller.state, ({ chart }) => chart?.layout);
  // There is no layout before the page sends its first chart state, nor after the controller
  // resets its state.
  if (!layout) return null;
  return PLACES.map(({ place, title }) => (
    <section key={place} className="mb-4">
      <h3 className="mb-2 text-12 text-tertiary">{t(title)}</h3>
      <ul className="grid grid-cols-2 gap-2.5">
        {offeredIndicators(place).map((indicator) => (
          <li key={indicator.id} className="flex items-center gap-1">
            <ChoiceButton
              selected={layout[place].includes(indicator.id)}
              onClick={() =>
                controller.call('changeLayout', toggleIndicator(layout, place, indicator.id))
              }
              className="h-11 min-w-0 flex-1 truncate rounded-lg border px-2 text-14"
            >
              {indicatorName(indicator)}
            </ChoiceButton>
            <IconButton
              icon={Settings2}
              label={t('kline_indicatorSettings', { name: indicatorName(indicator) })}
              onClick={() => openIndicatorSettings(controller, indicator)}
              className="text-secondary"
            />
          </li>
        ))}
      </ul>
    </section>
  ));
}

/**
 * Shows or hides an indicator. If there are too many, the chart removes the one that was added
 * first.
 */
function toggleIndicator(
  layout: ChartLayout,
  place: 'main' | 'sub',
  id: string,
): Partial<Pick<ChartLayout, 'main' | 'sub'>> {
  // Ids stay in the order of adding, so a new one goes last: from `['a', 'b']`, toggling `c` gives
  // `['a', 'b', 'c']` and toggling `a` gives `['b']`. Both cases build a new array, so the list in
  // the store isn't mutated.
  const selectedIds = layout[place];
  return {
    [place]: selectedIds.includes(id)
      ? selectedIds.filter((selectedId) => selectedId !== id)
      : [...selectedIds, id],
  };
}

export const openIndicators = (controller: ProChartController) =>
  openSheet<void>({
    title: l10nTranslate('kline_technicalIndicators'),
    content: () => <Indicators controller={controller} />,
  });
