/*
 * Previews a whole page with a bar, rows and a footer, and then several bars on their own. The
 * handlers do nothing, except one that changes a title and one that takes a while. The bars differ
 * in title, back button and action, so that their layouts can be compared.
 */
import { History } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../Button/Button';
import { DropdownTitleButton } from '../DropdownTitleButton/DropdownTitleButton';
import { ListRow } from '../ListRow/ListRow';
import { NavigationBar } from '../NavigationBar/NavigationBar';
import { NavigationBarAction } from '../NavigationBar/NavigationBarAction';
import type { Preview } from '../preview/Preview';
import { PageFrame } from './PageFrame';

const doNothing = () => {};
/**
 * Enough rows to overflow the frame, so that the content scrolls between the bar and the footer.
 */
const rows = Array.from({ length: 20 }, (_, index) => `Row ${index + 1}`);

/**
 * Resolves after two seconds, which gives the title button a slow handler to run.
 */
const wait = () => new Promise((done) => setTimeout(done, 2_000));

function TitleThatChanges() {
  // Each press adds an exclamation mark, from "Deposit" to "Deposit!" and so on. The text differs
  // each time, so the bar fades from the old title to the new one.
  const [title, setTitle] = useState('Deposit');
  return (
    <NavigationBar
      title={title}
      trailing={<NavigationBarAction label="Change" onClick={() => setTitle(`${title}!`)} />}
    />
  );
}

/**
 * `PageFrame` fills its parent, so the box around it needs a fixed height for the content to
 * scroll. Bars with `onBack` show a back button even without a page to go back to, and
 * `leading={null}` removes it.
 */
const preview: Preview = {
  'a page': (
    <div className="h-100 border border-line">
      <PageFrame
        padding="none"
        bar={
          <NavigationBar
            title="提现"
            onBack={doNothing}
            trailing={<NavigationBarAction icon={History} label="Records" onClick={doNothing} />}
          />
        }
        footer={<Button label="继续" onClick={doNothing} />}
      >
        {rows.map((row) => (
          <ListRow key={row} title={row} value="0.00" onClick={doNothing} />
        ))}
      </PageFrame>
    </div>
  ),
  bars: (
    <div className="-mx-4 space-y-2">
      <TitleThatChanges />
      <NavigationBar
        title="A title that is far too long for the bar"
        onBack={doNothing}
        trailing={<NavigationBarAction label="Address book" onClick={doNothing} />}
      />
      <NavigationBar
        title={<DropdownTitleButton title="充值记录" onClick={wait} />}
        onBack={doNothing}
      />
      <NavigationBar title="No way back" leading={null} className="bg-surface" />
    </div>
  ),
};

export default preview;
