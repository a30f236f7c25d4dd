import type { Preview } from '../preview/Preview';

const sizes = [
  'text-10',
  'text-11',
  'text-12',
  'text-14',
  'text-16',
  'text-18',
  'text-20',
  'text-24',
  'text-28',
  'text-32',
];

const preview: Preview = {
  sizes: sizes.map((size) => (
    <p key={size} className={`${size} truncate`}>
      {size} 总资产估值 64,250.18
    </p>
  )),
  weights: ['font-normal', 'font-medium', 'font-bold'].map((weight) => (
    <p key={weight} className={`${weight} text-16`}>
      {weight} 今日盈亏 1,204.55 USDT
    </p>
  )),
  'tabular-nums': ['1,111.11', '8,888.88'].map((amount) => (
    <p key={amount} className="text-16 tabular-nums">
      {amount}
    </p>
  )),
};

export default preview;
