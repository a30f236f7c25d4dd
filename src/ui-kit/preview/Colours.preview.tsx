import type { Preview } from './Preview';

const surfaces = [
  'bg-page',
  'bg-surface',
  'bg-fill',
  'bg-fill-strong',
  'bg-highlight',
  'bg-segment',
  'bg-off',
  'bg-skeleton',
];
const texts = [
  'text-primary',
  'text-secondary',
  'text-tertiary',
  'text-hint',
  'text-off',
  'text-accent',
];
const semanticColours = ['text-rise', 'text-fall', 'text-danger', 'text-warning', 'text-success'];

const preview: Preview = {
  surfaces: surfaces.map((name) => (
    <p key={name} className={`${name} border border-line p-3`}>
      {name}
    </p>
  )),
  texts: [...texts, ...semanticColours].map((name) => (
    <p key={name} className={`${name} tabular-nums`}>
      {name} 64,250.18 涨跌幅 +2.41%
    </p>
  )),
};

export default preview;
