/*
 * Samples of `Card` for the preview pages, keyed by the name of what each shows: a still card
 * filled with labelled values, one that darkens and one that grows.
 */
import { Divider } from '../Divider/Divider';
import { LabelledValue } from '../LabelledValue/LabelledValue';
import { LabelledValueGrid } from '../LabelledValue/LabelledValueGrid';
import type { Preview } from '../preview/Preview';
import { Tag } from '../Tag/Tag';
import { Card } from './Card';

/**
 * Without `onClick` a card is a plain `div`, so the two cards that react to a tap pass an empty
 * handler.
 */
const preview: Preview = {
  'with labelled values': (
    <Card>
      <p className="mb-3 font-bold">
        BTCUSDT <Tag tone="rise">多 20X</Tag>
      </p>
      <LabelledValueGrid
        figures={[
          { label: '持仓量 (BTC)', value: '0.0150' },
          { label: 'Margin (USDT)', value: '48.19' },
          { label: 'P&L', value: '+12.04', valueClassName: 'text-rise' },
        ]}
      />
      <Divider className="my-3" />
      <LabelledValue label="开仓均价" value="64,250.18" />
    </Card>
  ),
  'can be tapped': <Card onClick={() => {}}>It darkens under the finger</Card>,
  'can be tapped, and grows': (
    <Card lift onClick={() => {}}>
      It grows a little
    </Card>
  ),
};

export default preview;
