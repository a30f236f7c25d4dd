import { l10nTranslate, useText } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import type { HolderFields } from '../CardTypeDetail';
import type { HolderForm } from './useHolderForm';

export interface NamedCode {
  readonly code: string;
  readonly name: string;
}

/** Maximum number of options for a list without a search field. */
const MAX_WITHOUT_SEARCH = 6;

async function chooseCode(options: readonly NamedCode[], selected: string) {
  if (options.length > MAX_WITHOUT_SEARCH) {
    const items = options.map(({ code, name }) => ({ code, label: name }));
    return (await chooseFromSearch({ items, selected }))?.code;
  }
  const index = await chooseOption({
    title: l10nTranslate('assets_pleaseSelect'),
    options: options.map(({ name }) => name),
    selected: options.findIndex(({ code }) => code === selected),
  });
  return options[index ?? -1]?.code;
}

interface HolderSelectFieldProps {
  readonly form: HolderForm;
  readonly name: keyof HolderFields;
  /** Text key of the label. */
  readonly label?: string;
  /** Text key of the field's name for screen readers, if several fields share one label. */
  readonly nameKey?: string;
  /** If empty, and without `load`, a tap does nothing. */
  readonly options: readonly NamedCode[];
  /** Loads the options again. Called on tap while `options` is empty. */
  readonly load?: () => Promise<readonly NamedCode[]>;
  /** Name of the chosen option if it is no longer in `options`. */
  readonly fallback?: string | undefined;
  /** By default, only this field changes. */
  readonly onChoose?: (code: string) => void;
}

/** Field with a list of options, such as countries or occupations. */
export function HolderSelectField({
  form,
  name,
  label,
  nameKey,
  options,
  load,
  fallback,
  onChoose = (code) => form.change({ [name]: code }),
}: HolderSelectFieldProps) {
  const t = useText();
  const selected = form.fields[name];
  const choose = async () => {
    const availableOptions = options.length === 0 && load ? await load() : options;
    if (availableOptions.length === 0) return;
    const code = await chooseCode(availableOptions, selected);
    if (code !== undefined) onChoose(code);
  };
  return (
    <SelectField
      {...(label && { label: `* ${t(label)}` })}
      {...(nameKey && { 'aria-label': t(nameKey) })}
      placeholder={t('assets_pleaseSelect')}
      value={options.find(({ code }) => code === selected)?.name || fallback || selected}
      onOpen={choose}
      disabled={form.isLocked(name)}
    />
  );
}
