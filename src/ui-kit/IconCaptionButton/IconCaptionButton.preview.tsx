import { ChartCandlestick, PencilRuler, ScanLine } from 'lucide-react';
import type { Preview } from '../preview/Preview';
import { IconCaptionButton } from './IconCaptionButton';

const act = () => {};

const preview: Preview = {
  'the first one highlighted': (
    <>
      <IconCaptionButton icon={ChartCandlestick} caption="K线" highlighted onClick={act} />
      <IconCaptionButton icon={PencilRuler} caption="Draw" onClick={act} />
      <IconCaptionButton icon={ScanLine} caption="扫一扫" onClick={act} />
    </>
  ),
};

export default preview;
