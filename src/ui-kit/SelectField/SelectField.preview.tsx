/*
 * Shows `SelectField` without a choice, with one, disabled, and with its own icon and an error. A
 * stateful wrapper keeps the index of the chosen country and passes it to `chooseOption`, whose
 * result comes back as the new index.
 */
import { Calendar } from 'lucide-react';
import { useState } from 'react';
import { Icon } from '../Icon';
import { chooseOption } from '../OptionSheet/chooseOption';
import type { Preview } from '../preview/Preview';
import { SelectField } from './SelectField';

const countries = ['新加坡', 'Deutschland', 'Bosnia and Herzegovina'];

/**
 * The default of -1 matches no country, so `countries[-1] ?? ''` gives an empty value.
 */
function Country({ disabled = false, start = -1 }) {
  const [index, setIndex] = useState(start);
  const choose = async () => {
    const newIndex = await chooseOption({ title: '国家', options: countries, selected: index });
    // Compares with undefined because index 0, the first country, is a valid choice.
    if (newIndex !== undefined) setIndex(newIndex);
  };
  return (
    <SelectField
      label="国家"
      value={countries[index] ?? ''}
      placeholder="请选择"
      disabled={disabled}
      onOpen={choose}
    />
  );
}

const preview: Preview = {
  'nothing yet, and chosen': (
    <div className="grid grid-cols-2 gap-2">
      <Country />
      <Country start={2} />
    </div>
  ),
  disabled: <Country disabled start={0} />,
  'an icon of its own, an error': (
    <SelectField
      label="生日"
      value=""
      placeholder="YYYY-MM-DD"
      error="请选择"
      trailing={<Icon icon={Calendar} size={18} className="text-tertiary" />}
      onOpen={async () => {}}
    />
  ),
};

export default preview;
