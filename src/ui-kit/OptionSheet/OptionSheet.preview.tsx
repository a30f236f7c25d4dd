/*
 * Previews the ways to pick or edit one value: a sheet of options, a drop-down selector, a
 * searchable list and a text editor. The helpers that open a sheet return promises, so each
 * handler waits for the result and then updates its state or shows a toast.
 */
import { useState } from 'react';
import { Button } from '../Button/Button';
import { DropdownSelector } from '../DropdownSelector/DropdownSelector';
import type { Preview } from '../preview/Preview';
import { chooseFromSearch } from '../SearchSheet/chooseFromSearch';
import { editText } from '../TextEditSheet/editText';
import { showToast } from '../Toast/showToast';
import { chooseOption } from './chooseOption';

const types = ['限价委托', '市价委托', '计划委托'];
const regions = new Intl.DisplayNames(['en'], { type: 'region' });
const codes =
  'AR AU AT BE BR CA CL CN CO CZ DK EG FI FR DE GR HK HU IN ID IE IT JP KE KR MX NL NO PE PL PT RO SG ES SE CH TH TR UA VN';
/**
 * Turns each region code into an item with an English name, and falls back to the code if there is
 * no name for it.
 */
const countries = codes.split(' ').map((code) => ({ code, label: regions.of(code) ?? code }));

function OrderType() {
  const [type, setType] = useState(1);
  // The second selector has a single option, so it shows what the selector looks like when there
  // is nothing to choose.
  return (
    <div className="flex gap-6">
      <DropdownSelector title="委托类型" options={types} selected={type} onSelect={setType} />
      <DropdownSelector title="" prefix="Only: " options={['USDT']} onSelect={() => {}} />
    </div>
  );
}

function Country() {
  const [country, setCountry] = useState('PL');
  const choose = async () => {
    const found = await chooseFromSearch({ items: countries, selected: country });
    // The result is undefined if nothing was chosen, and then the current country stays.
    if (found) setCountry(found.code);
  };
  return <Button kind="outlined" label={`Country: ${country}`} onClick={choose} />;
}

function Name() {
  const [name, setName] = useState('Main account');
  // Falls back to the current name only if the editor returns no text.
  const edit = async () => setName((await editText({ title: '修改备注', text: name })) ?? name);
  return <Button kind="outlined" label={name} onClick={edit} />;
}

const preview: Preview = {
  options: (
    <Button
      kind="outlined"
      label="Three options"
      onClick={async () => {
        // The first option counts as current, so choosing it gives undefined just as closing the
        // sheet does, and the toast says "Unchanged". Choosing the second gives 1 and shows its
        // text.
        const index = await chooseOption({ title: '价格类型', options: types, selected: 0 });
        showToast(index === undefined ? 'Unchanged' : types[index]);
      }}
    />
  ),
  'no options': (
    <Button
      kind="outlined"
      label="No options"
      onClick={() => chooseOption({ title: '', options: [] })}
    />
  ),
  'drop-down selector': OrderType,
  search: Country,
  'one text': Name,
};

export default preview;
