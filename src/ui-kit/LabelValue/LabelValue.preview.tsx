import { Copy } from 'lucide-react';
import { DottedUnderlineText } from '../DottedUnderlineText/DottedUnderlineText';
import { IconButton } from '../IconButton/IconButton';
import type { Preview } from '../preview/Preview';
import { LabelValueRow } from './LabelValueRow';

const act = () => {};

const preview: Preview = {
  rows: (
    <>
      <LabelValueRow label="到账数量" value="1,250.00 USDT" emphasised />
      <LabelValueRow label="Network fee" value="1.00 USDT" />
      <LabelValueRow
        label={<DottedUnderlineText onClick={act}>Liquidation price</DottedUnderlineText>}
        value=""
      />
      <LabelValueRow
        label="Address"
        value="bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh"
        trailing={<IconButton icon={Copy} size="small" label="Copy" onClick={act} />}
      />
    </>
  ),
};

export default preview;
