import { ClipboardPaste, ScanLine } from 'lucide-react';
import { useState } from 'react';
import { Divider } from '../Divider/Divider';
import { IconButton } from '../IconButton/IconButton';
import { IconCaptionButton } from '../IconCaptionButton/IconCaptionButton';
import { ProgressLine } from '../ProgressLine/ProgressLine';
import type { Preview } from '../preview/Preview';
import { SignInPrompt } from '../SignInPrompt/SignInPrompt';
import { Spinner } from '../Spinner/Spinner';
import { Stepper } from '../Stepper/Stepper';
import { TitledSection } from './TitledSection';

const act = () => {};

function Steps() {
  const [value, setValue] = useState(1);
  return (
    <div className="flex items-center gap-4">
      <Stepper
        onMinus={value > 0 ? () => setValue(value - 1) : undefined}
        onPlus={() => setValue(value + 1)}
      />
      {value}
      <Spinner />
    </div>
  );
}

const preview: Preview = {
  'a titled field': (
    <TitledSection
      title="提现地址"
      actions={
        <>
          <IconButton icon={ClipboardPaste} size="small" label="Paste" onClick={act} />
          <IconButton icon={ScanLine} size="small" label="Scan" onClick={act} />
        </>
      }
    >
      <div className="h-11 rounded-[10px] bg-fill" />
    </TitledSection>
  ),
  'with a count': (
    <TitledSection title="Other accounts" count="(3)">
      <Divider />
    </TitledSection>
  ),
  'stepper and busy sign': Steps,
  'icons with captions': (
    <>
      <IconCaptionButton icon={ScanLine} caption="扫一扫" highlighted onClick={act} />
      <IconCaptionButton icon={ClipboardPaste} caption="Paste" onClick={act} />
    </>
  ),
  'a page that loads': <ProgressLine label="Page" progress={40} />,
  'a guest': <SignInPrompt onSignIn={act} />,
};

export default preview;
