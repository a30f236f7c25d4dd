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
import { type CardRecordFilter, defaultCardFilter } from './filter';

/** Text keys of the options, by the names that the exchange uses. */
type OptionTexts = Readonly<Record<string, string>>;

export interface CardFilterOptions {
  readonly initialFilter: CardRecordFilter;
  readonly types?: OptionTexts;
  readonly states: OptionTexts;
}

interface CardRecordFilterSheetProps extends OverlayControl<CardRecordFilter>, CardFilterOptions {}

/** Filter for the records of a card. */
export function CardRecordFilterSheet({
  initialFilter,
  types,
  states,
  close,
  ...modal
}: CardRecordFilterSheetProps) {
  const t = useText();
  const [filter, setFilter] = useState(initialFilter);
  const change = (part: Partial<CardRecordFilter>) => setFilter({ ...filter, ...part });
  return (
    <Sheet
      {...modal}
      title={t('assets_select')}
      footer={
        <TwoButtonBar
          secondary={{ label: t('assets_reset'), onClick: () => setFilter(defaultCardFilter()) }}
          primary={{ label: t('assets_confirm'), onClick: () => close(filter) }}
        />
      }
    >
      <div className="space-y-5">
        <DateRangePicker value={filter} onChange={change} latest={endOfDay(serverDate())} />
        {types && (
          <MultipleChoice
            title={t('assets_recordsFilterBusinessType')}
            options={types}
            selected={filter.types}
            onChange={(selected) => change({ types: selected })}
          />
        )}
        <MultipleChoice
          title={t('assets_recordsFilterBusinessStatus')}
          options={states}
          selected={filter.states}
          onChange={(selected) => change({ states: selected })}
        />
      </div>
    </Sheet>
  );
}

interface MultipleChoiceProps {
  readonly title: string;
  readonly options: OptionTexts;
  /** Empty for all. */
  readonly selected: readonly string[];
  readonly onChange: (selected: readonly string[]) => void;
}

function MultipleChoice({ title, options, selected, onChange }: MultipleChoiceProps) {
  const t = useText();
  const toggle = (name: string) =>
    onChange(
      selected.includes(name)
        ? selected.filter((selectedName) => selectedName !== name)
        : [...selected, name],
    );
  return (
    <TitledSection title={title}>
      <div className="grid grid-cols-3 gap-2 large:grid-cols-6">
        <Chip
          label={t('assets_all')}
          selected={selected.length === 0}
          onClick={() => onChange([])}
        />
        {Object.entries(options).map(([name, label]) => (
          <Chip
            key={name}
            label={t(label)}
            selected={selected.includes(name)}
            onClick={() => toggle(name)}
          />
        ))}
      </div>
    </TitledSection>
  );
}
