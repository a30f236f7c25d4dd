import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { AmountField } from './AmountField';
import { UnitMenu } from './UnitMenu';

function Transfer() {
  const [value, setValue] = useState('');
  const isTooMuch = Number(value) > 1250;
  return (
    <AmountField
      label="数量"
      placeholder="请输入划转数量"
      value={value}
      onChange={setValue}
      decimals={6}
      unit="USDT"
      action={{ label: '全部', onClick: () => setValue('1250.5') }}
      note="可用 1,250.50 USDT"
      error={isTooMuch ? '余额不足' : ''}
    />
  );
}

function Order({ start = '', label = '价格 (USDT)' }) {
  const [value, setValue] = useState(start);
  const doNothing = () => {};
  return (
    <AmountField
      label={label}
      value={value}
      labelInside
      onChange={setValue}
      decimals={2}
      unit="USDT"
      onUnitClick={doNothing}
    />
  );
}

function StopLoss() {
  const [value, setValue] = useState('');
  const [selectedUnit, setSelectedUnit] = useState(0);
  return (
    <AmountField
      value={value}
      onChange={setValue}
      decimals={2}
      placeholder="止损"
      trailing={
        <UnitMenu
          units={[
            { label: 'USDT', menuLabel: '价格 (USDT)' },
            { label: '%', menuLabel: '收益率 (%)' },
          ]}
          selected={selectedUnit}
          onSelect={setSelectedUnit}
        />
      }
    />
  );
}

const preview: Preview = {
  'with a menu of units': StopLoss,
  'with a unit, an "all" button and an error above the balance': Transfer,
  'with the label inside, half as wide as the screen': (
    <div className="grid grid-cols-2 gap-3">
      <Order />
      <Order start="64250.18" />
      <Order start="123456789012.12" label="A label that is longer than its field" />
      <Order label="A label that is longer than its field" />
    </div>
  ),
  disabled: (
    <AmountField
      label="数量"
      value="12"
      onChange={() => {}}
      decimals={0}
      unit="张"
      onUnitClick={() => {}}
      disabled
    />
  ),
};

export default preview;
