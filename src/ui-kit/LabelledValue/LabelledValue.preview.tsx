import { Copy } from 'lucide-react';
import { Card } from '../Card/Card';
import { DottedUnderlineText } from '../DottedUnderlineText/DottedUnderlineText';
import { IconButton } from '../IconButton/IconButton';
import type { Preview } from '../preview/Preview';
import { LabelledValue } from './LabelledValue';
import { LabelledValueGrid } from './LabelledValueGrid';

const doNothing = () => {};

const preview: Preview = {
  'one below the other': (
    <>
      <LabelledValue size="large" label="到账数量" value="1,250.00 USDT" />
      <LabelledValue label="Network fee" value="1.00 USDT" />
      <LabelledValue
        label={<DottedUnderlineText onClick={doNothing}>Liquidation price</DottedUnderlineText>}
        value=""
      />
      <LabelledValue
        wraps
        label="Address"
        value="bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh"
        trailing={<IconButton icon={Copy} size="small" label="Copy" onClick={doNothing} />}
      />
      <LabelledValue label="A label that is long already" value="123,456,789.12345678 USDT" />
    </>
  ),
  'small, in half a screen': (
    <div className="w-1/2">
      <LabelledValue size="small" label="可用" value="48.19 USDT" />
      <LabelledValue size="small" label="Available" value="123,456,789.12345678 USDT" />
      <LabelledValue size="small" label="Fee" value="0.000000000000000000012345678 USDT" />
    </div>
  ),
  'side by side': (
    <div className="space-y-3">
      <Card>
        <LabelledValueGrid
          figures={[
            { label: '持仓量 (BTC)', value: '0.0150' },
            { label: 'Margin (USDT)', value: '48.19' },
            { label: 'P&L', value: '+12.04', valueClassName: 'text-rise' },
            { label: '开仓均价', value: '64,250.18' },
            { label: 'Liquidation price', value: null },
            { label: 'Leverage', value: '20X' },
          ]}
        />
      </Card>
      <Card>
        <LabelledValueGrid
          figures={[
            { label: 'Size (PEPE)', value: '1,234,567,890.12345678' },
            { label: 'Margin (USDT)', value: '48.19' },
            { label: 'P&L', value: '-12,345,678.0412', valueClassName: 'text-fall' },
          ]}
        />
      </Card>
      <Card>
        <LabelledValueGrid
          columns={2}
          figures={[
            { label: 'Total', value: '1,234,567,890.12345678', note: '≈ $ 1,234.50' },
            { label: 'Available', value: '1,234,567,890.12345678' },
          ]}
        />
      </Card>
    </div>
  ),
};

export default preview;
