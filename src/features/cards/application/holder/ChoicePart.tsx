import { l10nTranslate, useText } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import type { HolderFields } from '../CardTypeDetail';
import type { HolderForm } from './useHolderForm';

export interface Named {
  readonly code: string;
  readonly name: string;
}

/** As many stand in a sheet without a search. */
const FEW = 6;

async function chooseNamed(options: readonly Named[], selected: string) {
  if (options.length > FEW) {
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

interface ChoicePartProps {
  readonly form: HolderForm;
  readonly name: keyof HolderFields;
  /** The key of its label; `called` where one label stands above several. */
  readonly label?: string;
  readonly called?: string;
  /** Without any nothing opens. */
  readonly options: readonly Named[];
  /** Asked for them at the tap, where they didn't come before. */
  readonly load?: () => Promise<readonly Named[]>;
  /** What is chosen is called so where the list doesn't have it any more. */
  readonly fallback?: string | undefined;
  /** Without it nothing but this field changes. */
  readonly onChoose?: (code: string) => void;
}

/** One of many: a country, an occupation. */
export function ChoicePart({
  form,
  name,
  label,
  called,
  options,
  load,
  fallback,
  onChoose = (code) => form.change({ [name]: code }),
}: ChoicePartProps) {
  const t = useText();
  const chosen = form.fields[name];
  const choose = async () => {
    const offered = options.length === 0 && load ? await load() : options;
    if (offered.length === 0) return;
    const code = await chooseNamed(offered, chosen);
    if (code !== undefined) onChoose(code);
  };
  return (
    <SelectField
      {...(label && { label: `* ${t(label)}` })}
      {...(called && { 'aria-label': t(called) })}
      placeholder={t('assets_pleaseSelect')}
      value={options.find(({ code }) => code === chosen)?.name || fallback || chosen}
      onOpen={choose}
      disabled={form.isLocked(name)}
    />
  );
}
