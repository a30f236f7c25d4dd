import { useState } from 'react';
import { MAX_STUDY_PARAMETER } from '@/chartPage/ChartLayout';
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

interface StudyFormProps {
  readonly page: ProChartController;
  readonly indicator: IndicatorKey;
  readonly onDone: () => void;
}

const isGood = (text: string, isPeriod: boolean) => {
  const value = Number(text);
  return value > 0 && value <= MAX_STUDY_PARAMETER && (!isPeriod || Number.isInteger(value));
};

/** Form for the parameters of an indicator and the colours of its lines. */
function StudyForm({ indicator, onDone, page }: StudyFormProps) {
  const t = useText();
  const usual = defaultIndicatorSettings(indicator);
  const studies = page.state.getState().chart?.layout.studies ?? {};
  const own = studies[indicator.id] ?? usual;
  const [values, setValues] = useState(() => own.values.map(String));
  const [colours, setColours] = useState<readonly Colour[]>(own.colours);
  const areGood = values.every((text, at) => isGood(text, usual.periods[at] === true));
  const save = () => {
    const study = { values: values.map(Number), colours };
    page.call('changeLayout', { studies: { ...studies, [indicator.id]: study } });
    onDone();
  };
  const restore = () => {
    const { [indicator.id]: _, ...others } = studies;
    page.call('changeLayout', { studies: others });
    onDone();
  };
  return (
    <>
      {values.length > 0 && (
        <div className="mb-4 grid grid-cols-3 gap-3">
          {values.map((text, at) => (
            <AmountField
              key={usual.names[at]}
              label={usual.names[at]}
              value={text}
              onChange={(next) => setValues(values.with(at, next))}
              decimals={usual.periods[at] ? 0 : 3}
              maxLength={5}
            />
          ))}
        </div>
      )}
      {colours.map((colour, at) => (
        <ColourRow
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines of an indicator keep their order
          key={at}
          name={usual.lines[at] ?? ''}
          label={t('kline_colourOf', { name: usual.lines[at] ?? '' })}
          value={colour}
          onChange={(next) => setColours(colours.with(at, next))}
        />
      ))}
      <SheetFooter>
        <TwoButtonBar
          secondary={{ label: t('kline_restoreValues'), onClick: restore }}
          primary={{ label: t('market_save'), onClick: areGood ? save : undefined }}
        />
      </SheetFooter>
    </>
  );
}

export const openIndicatorSettings = (page: ProChartController, indicator: IndicatorKey) =>
  openSheet<void>({
    title: l10nTranslate('kline_indicatorSettings', { name: indicatorName(indicator) }),
    content: (close) => <StudyForm page={page} indicator={indicator} onDone={() => close()} />,
  });
