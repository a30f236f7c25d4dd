/*
 * Renders a toggle for each offered indicator, as a row or as a column. The buttons keep no state
 * of their own: they read the visible indicators from the chart's store and report taps to the
 * chart's settings, so bars that show the same chart agree with each other.
 */
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { type ChartController, indicatorName, offeredIndicators } from '@/ui-kit/chart';

interface IndicatorBarProps {
  readonly chart: ChartController;
  /** Whether the buttons are stacked. Used next to a full-screen chart. */
  readonly upright?: boolean;
}

/**
 * Buttons to show and hide indicators: first those over the candles, then those with their own
 * pane.
 */
export function IndicatorBar({ chart, upright = false }: IndicatorBarProps) {
  const t = useText();
  return (
    <fieldset
      aria-label={t('kline_indicators')}
      className={
        upright
          ? '[scrollbar-width:none] flex w-16 shrink-0 flex-col overflow-y-auto border-s'
          : '[scrollbar-width:none] -my-1 flex h-11 items-center overflow-x-auto px-3'
      }
    >
      <Chips chart={chart} place="main" />
      <span className={`shrink-0 bg-fill-strong ${upright ? 'm-2 h-px' : 'mx-2 h-3 w-px'}`} />
      <Chips chart={chart} place="sub" />
    </fieldset>
  );
}

function Chips({ chart, place }: { chart: ChartController; place: 'main' | 'sub' }) {
  // Selects the list of one place only, so replacing the other place's list doesn't render these
  // buttons again.
  const visibleIndicators = useStore(chart.state, ({ config }) => config[place]);
  const { settings } = chart;
  return offeredIndicators(place).map((key) => {
    // Compared by id, because an entry in the config needn't be the same object as the offered
    // key. The same test decides whether a tap removes or adds the indicator.
    const isVisible = visibleIndicators.some(({ id }) => id === key.id);
    return (
      <ChoiceButton
        key={key.id}
        selected={isVisible}
        onClick={() =>
          isVisible ? settings.removeIndicator(place, key) : settings.addIndicator(place, key)
        }
        className="touch-target shrink-0 rounded px-2 py-1 text-12"
      >
        {indicatorName(key)}
      </ChoiceButton>
    );
  });
}
