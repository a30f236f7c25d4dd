/*
 * Shows a tag in every tone, the first by leaving `tone` out, and two tags in a line of text,
 * where their alignment with the name is visible.
 */
import type { Preview } from '../preview/Preview';
import { Tag } from './Tag';

const preview: Preview = {
  tones: (
    <div className="flex flex-wrap gap-2">
      <Tag>永续</Tag>
      <Tag tone="accent">Hot</Tag>
      <Tag tone="rise">Long 20X</Tag>
      <Tag tone="fall">做空 20X</Tag>
      <Tag tone="success">Done</Tag>
      <Tag tone="warning">Pending</Tag>
      <Tag tone="danger">Failed</Tag>
    </div>
  ),
  'beside a name': (
    <p className="font-medium">
      BTCUSDT <Tag>Perp</Tag> <Tag tone="rise">20X</Tag>
    </p>
  ),
};

export default preview;
