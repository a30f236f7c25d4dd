import { ClipboardPaste, ScanLine } from 'lucide-react';
import { IconButton } from '../IconButton/IconButton';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { TitledSection } from './TitledSection';

const doNothing = () => {};

const preview: Preview = {
  'with actions': (
    <TitledSection
      title="提现地址"
      actions={
        <>
          <IconButton icon={ClipboardPaste} size="small" label="Paste" onClick={doNothing} />
          <IconButton icon={ScanLine} size="small" label="Scan" onClick={doNothing} />
        </>
      }
    >
      <p className="text-12 text-secondary">TRC20</p>
    </TitledSection>
  ),
  'with a count': (
    <TitledSection title="Other accounts" count="(3)">
      <ListRow title="Alice" onClick={doNothing} className="px-0" />
    </TitledSection>
  ),
};

export default preview;
