import { useEffect, useState } from 'react';
import { onEverySecond } from '@/platform/ticks';
import { PriceChangeChip } from '../PriceChange/PriceChangeChip';
import { PriceChangeText } from '../PriceChange/PriceChangeText';
import type { Preview } from '../preview/Preview';
import { PriceColumn } from './PriceColumn';
import { PriceText } from './PriceText';

function Live() {
  const [cents, setCents] = useState(6_425_018);
  useEffect(
    () => onEverySecond(() => setCents((current) => current + (current % 2 ? 317 : -214))),
    [],
  );
  return <PriceText price={String(cents / 100)} decimals={2} className="font-bold text-32" />;
}

const rows = [
  ['BTC', '64250.18', '2.4149', '≈ ¥461,240.55'],
  ['PEPE', '0.0000124871', '-13.5', '≈ ¥0.00008987'],
  ['USDC', '1.0001', '0', '≈ ¥7.18'],
  ['NEW', null, null, null],
  ['MOON', '18.5', '12345.678', '≈ ¥133.02'],
] as const;

const preview: Preview = {
  'a price that changes every second': Live,
  'market rows': rows.map(([name, price, rate, second]) => (
    <div key={name} className="flex h-14 items-center gap-3">
      <span className="flex-1 font-semibold">{name}</span>
      <PriceColumn price={price} decimals={name === 'PEPE' ? 10 : 2} secondLine={second} />
      <PriceChangeChip rate={rate} />
    </div>
  )),
  'changes in a text': (
    <p className="flex gap-4 text-12">
      {['2.4149', '-0.3', '0', null].map((rate) => (
        <PriceChangeText key={rate} rate={rate} />
      ))}
    </p>
  ),
};

export default preview;
