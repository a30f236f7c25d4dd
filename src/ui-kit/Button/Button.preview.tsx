/*
 * Preview entries for `Button`: one with a second line, one of each kind, one row per size, the
 * loading and disabled states, and labels too long for half a row. The kinds and sizes are mapped
 * from arrays typed with the component's own unions, so a name that `Button` doesn't know fails
 * type checking.
 */
import { ArrowLeftRight, Download } from 'lucide-react';
import type { Preview } from '../preview/Preview';
import { Button, type ButtonKind, type ButtonSize } from './Button';

const kinds: ButtonKind[] = ['filled', 'outlined', 'tonal', 'accent', 'rise', 'fall'];
const sizes: ButtonSize[] = ['extraLarge', 'large', 'medium', 'small', 'extraSmall'];
/**
 * `Button` disables itself without `onClick`, so the examples that should look enabled need a
 * handler. The last two under "loading and disabled" have none and take the disabled colours.
 */
const doNothing = () => {};

const preview: Preview = {
  'with a second line': (
    <Button kind="rise" label="买入做多" note="≈ 0.016 BTC" onClick={doNothing} />
  ),
  kinds: (
    <div className="grid grid-cols-3 gap-3">
      {kinds.map((kind) => (
        <Button key={kind} kind={kind} label={kind} onClick={doNothing} />
      ))}
    </div>
  ),
  'sizes, as wide as their content': sizes.map((size) => (
    <div key={size} className="mb-3 flex items-center gap-3">
      <Button size={size} fit="loose" label="确认" onClick={doNothing} />
      <Button size={size} fit="loose" kind="outlined" label="Confirm" onClick={doNothing} />
      <Button
        size={size}
        fit="loose"
        kind="tonal"
        icon={Download}
        label="Save"
        onClick={doNothing}
      />
    </div>
  )),
  'loading and disabled': (
    <div className="grid grid-cols-2 gap-3">
      <Button label="Confirm" loading onClick={doNothing} />
      <Button label="Confirm" loading kind="outlined" onClick={doNothing} />
      <Button label="Confirm" />
      <Button label="Confirm" kind="outlined" />
    </div>
  ),
  'a label too long for its place': (
    <div className="flex gap-3">
      <Button label="Auf das Handelskonto übertragen" onClick={doNothing} />
      <Button label="Transfer now" icon={ArrowLeftRight} kind="outlined" onClick={doNothing} />
    </div>
  ),
};

export default preview;
