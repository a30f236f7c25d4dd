import { ArrowLeftRight, Download } from 'lucide-react';
import type { Preview } from '../preview/Preview';
import { Button, type ButtonKind, type ButtonSize } from './Button';

const kinds: ButtonKind[] = ['filled', 'outlined', 'tonal', 'accent', 'rise', 'fall'];
const sizes: ButtonSize[] = ['extraLarge', 'large', 'medium', 'small', 'extraSmall'];
const act = () => {};

const preview: Preview = {
  'with a second line': <Button kind="rise" label="买入做多" note="≈ 0.016 BTC" onClick={act} />,
  kinds: (
    <div className="grid grid-cols-3 gap-3">
      {kinds.map((kind) => (
        <Button key={kind} kind={kind} label={kind} onClick={act} />
      ))}
    </div>
  ),
  'sizes, as wide as their content': sizes.map((size) => (
    <div key={size} className="mb-3 flex items-center gap-3">
      <Button size={size} fit="loose" label="确认" onClick={act} />
      <Button size={size} fit="loose" kind="outlined" label="Confirm" onClick={act} />
      <Button size={size} fit="loose" kind="tonal" icon={Download} label="Save" onClick={act} />
    </div>
  )),
  'loading and disabled': (
    <div className="grid grid-cols-2 gap-3">
      <Button label="Confirm" loading onClick={act} />
      <Button label="Confirm" loading kind="outlined" onClick={act} />
      <Button label="Confirm" />
      <Button label="Confirm" kind="outlined" />
    </div>
  ),
  'a label too long for its place': (
    <div className="flex gap-3">
      <Button label="Auf das Handelskonto übertragen" onClick={act} />
      <Button label="Transfer now" icon={ArrowLeftRight} kind="outlined" onClick={act} />
    </div>
  ),
};

export default preview;
