/*
 * Lets the user change the parameters and line colours of one indicator. The form starts from the
 * settings saved in the chart layout, or from the defaults if there are none, and holds edits in
 * local state. Nothing reaches the chart until the user saves or restores, which each send one
 * `changeLayout` call and close the sheet. Values, names and period flags are matched by index, so
 * their order must agree.
 */
import { useState } from 'react';
import { MAX_INDICATOR_PARAMETER } from '@/chartPage/ChartLayout';
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { indicatorName } from '@/ui-kit/chart';
import type { Colour } from '@/ui-kit/chart/config/colour';
import type { IndicatorKey } from '@/ui-kit/chart/config/IndicatorKey';
import { defaultIndicatorSettings } from '@/ui-kit/chart/indicators/defaultIndicatorSettings';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import type { ProChartController } from '../page/ProChartController';
import { ColourRow } from './ColourRow';

interface IndicatorSettingsFormProps {
  readonly controller: ProChartController;
  readonly indicator: IndicatorKey;
  readonly onDone: () => void;
}

/**
 * Periods must be whole numbers; other parameters may have decimals, so 0.05 is valid for a step
 * but not for a period. An empty field counts as 0 and is refused, and text that isn't a number
 * gives NaN, which fails both comparisons.
 */
const isValidParameter = (text: string, isPeriod: boolean) => {
  const value = Number(text);
  return value > 0 && value <= MAX_INDICATOR_PARAMETER && (!isPeriod || Number.isInteger(value));
};

/** Form for the parameters of an indicator and the colours of its lines. */
function IndicatorSettingsForm({ indicator, onDone, controller }: IndicatorSettingsFormProps) {
  const t = useText();
  const defaults = defaultIndicatorSettings(indicator);
  // Read without subscribing: the form doesn't render again when the layout changes elsewhere.
  const studies = controller.state.getState().chart?.layout.studies ?? {};
  const current = studies[indicator.id] ?? defaults;
  // Kept as text while editing, because an unfinished input such as `0.` would lose its point as a
  // number.
  const [values, setValues] = useState(() => current.values.map(String));
  const [colours, setColours] = useState<readonly Colour[]>(current.colours);
  // If one value is invalid, the save button gets no handler, so `save` can rely on valid numbers.
  const areValid = values.every((text, index) =>
    isValidParameter(text, defaults.arePeriods[index] === true),
  );
  const save = () => {
    const settings = { values: values.map(Number), colours };
    // `studies` is sent as a whole, so the settings of the other indicators are copied along.
    controller.call('changeLayout', { studies: { ...studies, [indicator.id]: settings } });
    onDone();
  };
  // Removes the saved entry instead of writing the defaults into it. The next time the form opens,
  // it finds no entry and falls back to the defaults. Unsaved edits are dropped.
  const restore = () => {
    const { [indicator.id]: _, ...others } = studies;
    controller.call('changeLayout', { studies: others });
    onDone();
  };
  return (
    <>
      {values.length > 0 && (
        <div className="mb-4 grid grid-cols-3 gap-3">
          {values.map((text, index) => (
            <AmountField
              key={defaults.parameterNames[index]}
              label={defaults.parameterNames[index]}
              value={text}
              onChange={(next) => setValues(values.with(index, next))}
              decimals={defaults.arePeriods[index] ? 0 : 3}
              maxLength={5}
            />
          ))}
        </div>
      )}
      {colours.map((colour, index) => (
        <ColourRow
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines of an indicator keep their order
          key={index}
          name={defaults.lineNames[index] ?? ''}
          label={t('kline_colourOf', { name: defaults.lineNames[index] ?? '' })}
          value={colour}
          onChange={(next) => setColours(colours.with(index, next))}
        />
      ))}
      <SheetFooter>
        <TwoButtonBar
          secondary={{ label: t('kline_restoreValues'), onClick: restore }}
          primary={{ label: t('market_save'), onClick: areValid ? save : undefined }}
        />
      </SheetFooter>
    </>
  );
}

export const openIndicatorSettings = (controller: ProChartController, indicator: IndicatorKey) =>
  openSheet<void>({
    title: l10nTranslate('kline_indicatorSettings', { name: indicatorName(indicator) }),
    content: (close) => (
      <IndicatorSettingsForm controller={controller} indicator={indicator} onDone={() => close()} />
    ),
  });
