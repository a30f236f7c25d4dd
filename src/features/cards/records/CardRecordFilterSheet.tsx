import { useState } from 'react';
import { endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { DateRangePicker } from '@/ui-kit/DatePicker/DateRangePicker';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { type CardRecordFilter, usualFilter } from './filter';

/** Text keys of the choices, by the names that the exchange uses. */
type Choices = Readonly<Record<string, string>>;

export interface CardFilterOptions {
  readonly present: CardRecordFilter;
  readonly types?: Choices;
  readonly states: Choices;
}

interface CardRecordFilterSheetProps extends OverlayControl<CardRecordFilter>, CardFilterOptions {}

/** Filter for the records of a card. */
export function CardRecordFilterSheet({
  present,
  types,
  states,
  close,
  ...modal
}: CardRecordFilterSheetProps) {
  const t = useText();
  const [filter, setFilter] = useState(present);
  const change = (part: Partial<CardRecordFilter>) => setFilter({ ...filter, ...part });
  return (
    <Sheet
      {...modal}
      title={t('assets_select')}
      footer={
        <TwoButtonBar
          secondary={{ label: t('assets_reset'), onClick: () => setFilter(usualFilter()) }}
          primary={{ label: t('assets_confirm'), onClick: () => close(filter) }}
        />
      }
    >
      <div className="space-y-5">
        <DateRangePicker value={filter} onChange={change} latest={endOfDay(serverDate())} />
        {types && (
          <SeveralOf
            title={t('assets_recordsFilterBusinessType')}
            choices={types}
            chosen={filter.types}
            onChange={(chosen) => change({ types: chosen })}
          />
        )}
        <SeveralOf
          title={t('assets_recordsFilterBusinessStatus')}
          choices={states}
          chosen={filter.states}
          onChange={(chosen) => change({ states: chosen })}
        />
      </div>
    </Sheet>
  );
}

interface SeveralOfProps {
  readonly title: string;
  readonly choices: Choices;
  /** Empty for all. */
  readonly chosen: readonly string[];
  readonly onChange: (chosen: readonly string[]) => void;
}

function SeveralOf({ title, choices, chosen, onChange }: SeveralOfProps) {
  const t = useText();
  const toggle = (name: string) =>
    onChange(chosen.includes(name) ? chosen.filter((one) => one !== name) : [...chosen, name]);
  return (
    <TitledSection title={title}>
      <div className="grid grid-cols-3 gap-2 large:grid-cols-6">
        <Chip label={t('assets_all')} selected={chosen.length === 0} onClick={() => onChange([])} />
        {Object.entries(choices).map(([name, label]) => (
          <Chip
            key={name}
            label={t(label)}
            selected={chosen.includes(name)}
            onClick={() => toggle(name)}
          />
        ))}
      </div>
    </TitledSection>
  );
}
