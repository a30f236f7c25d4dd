/*
 * A row of three `IconCaptionButton`s with Chinese and English captions. Just the first is
 * highlighted, so that the colours of both states can be compared side by side.
 */
import { ChartCandlestick, PencilRuler, ScanLine } from 'lucide-react';
import type { Preview } from '../preview/Preview';
import { IconCaptionButton } from './IconCaptionButton';

const doNothing = () => {};

const preview: Preview = {
  'the first one highlighted': (
    <>
      <IconCaptionButton icon={ChartCandlestick} caption="K线" highlighted onClick={doNothing} />
      <IconCaptionButton icon={PencilRuler} caption="Draw" onClick={doNothing} />
      <IconCaptionButton icon={ScanLine} caption="扫一扫" onClick={doNothing} />
    </>
  ),
};

export default preview;
