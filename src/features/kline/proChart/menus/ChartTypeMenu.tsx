/*
 * Shows the chart types as a grid in a sheet and returns a promise for the number of the one that
 * the user taps. That number, the first part of each `CHART_TYPES` entry, also serves as the React
 * key and marks the current type. The chart isn't changed here, so the caller has to apply the
 * result.
 */
import { l10nTranslate, useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { CHART_TYPES } from './chartTypes';

interface ChartTypeMenuProps {
  /**
   * If undefined, no tile is highlighted.
   */
  readonly selected: number | undefined;
  readonly onChoose: (type: number) => void;
}

const ChartTypeMenu = ({ onChoose, selected }: ChartTypeMenuProps) => {
  const t = useText();
  return (
    <div className="grid large:grid-cols-5 grid-cols-3 gap-2.5">
      {CHART_TYPES.map(([type, name, picture]) => (
        <ChoiceButton
          key={type}
          selected={type === selected}
          onClick={() => onChoose(type)}
          className="flex min-h-15 flex-col items-center justify-center gap-1 rounded-lg border p-1.5 text-11"
        >
          <svg
            viewBox="0 0 20 20"
            aria-hidden
            className="size-5 shrink-0 fill-none stroke-[1.4] stroke-current [stroke-linecap:round] [stroke-linejoin:round]"
          >
            <path d={picture} />
          </svg>
          <span className="line-clamp-2">{t(name)}</span>
        </ChoiceButton>
      ))}
    </div>
  );
};

/** Resolves to undefined if the user closes the menu. */
export const chooseChartType = (selected: number | undefined) =>
  openSheet<number>({
    title: l10nTranslate('market_kline'),
    // `close` receives the tapped number and passes it on as the result.
    content: (close) => <ChartTypeMenu selected={selected} onChoose={close} />,
  });
