/*
 * Shows the ways to use a sheet: `Sheet` as a component whose open state belongs to the caller,
 * and `openSheet` as a call that resolves when the sheet is closed. The sheets opened from code
 * share one set of rows, shown as buttons that close the sheet or as labels of form fields. Their
 * options differ in what scrolls and where the buttons are.
 */
import { type ReactNode, useState } from 'react';
import { Button } from '../Button/Button';
import { confirm } from '../ConfirmDialog/confirm';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { TabBar } from '../Tabs/TabBar';
import { TabPages } from '../Tabs/TabPages';
import { Tabs } from '../Tabs/Tabs';
import { TextField } from '../TextField/TextField';
import { showTip } from '../TipSheet/showTip';
import { showToast } from '../Toast/showToast';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';
import { openSheet } from './openSheet';
import { Sheet } from './Sheet';
import { SheetFooter } from './SheetFooter';

const rows = Array.from({ length: 30 }, (_, index) => `Row ${index + 1}`);

function FormSheet() {
  // The state lives outside `Sheet`, so an amount that was typed is still there when the form is
  // opened again.
  const [open, setOpen] = useState(false);
  const [amount, setAmount] = useState('');
  const close = () => setOpen(false);
  // Asks on top of the open form. Any answer but a confirmation leaves the form open with its
  // amount, whereas Cancel closes it without asking.
  const submit = async () => {
    const isConfirmed = await confirm({ message: 'Change the amount?', cancelText: 'No' });
    if (isConfirmed) close();
  };
  return (
    <>
      <Button label="A form that asks for confirmation" onClick={() => setOpen(true)} />
      <Sheet
        open={open}
        onClose={close}
        title="修改提现金额"
        closesOnTapOutside={false}
        footer={
          <TwoButtonBar
            secondary={{ label: 'Cancel', onClick: close }}
            primary={{ label: 'Confirm', onClick: submit }}
          />
        }
      >
        <TextField label="Amount" value={amount} onChange={setAmount} inputMode="decimal" />
      </Sheet>
    </>
  );
}

/**
 * A tap on a row passes its text to `close`, which becomes the result of `openSheet`: tapping the
 * third row resolves to "Row 3".
 */
const renderRows = (close: (row: string) => void) =>
  rows.map((row) => <ListRow key={row} title={row} onClick={() => close(row)} />);

async function choose() {
  const row = await openSheet<string>({
    title: 'A long list',
    // `leave` closes the sheet without a value, so the call resolves to undefined and the toast
    // says "Nothing chosen".
    action: (leave) => (
      <Button kind="tonal" size="extraSmall" fit="loose" label="Elsewhere" onClick={leave} />
    ),
    padding: 'none',
    content: renderRows,
  });
  showToast(row ?? 'Nothing chosen');
}

const chooseFromTwo = () =>
  openSheet<string>({
    title: 'Two lists',
    height: 'full',
    padding: 'none',
    scroll: false,
    // With `scroll: false` the sheet doesn't scroll its content, so each list in `TwoLists` needs
    // a scroller of its own. The full height gives those lists a fixed space to fill.
    content: (close) => <TwoLists>{renderRows(close)}</TwoLists>,
  });

/**
 * A component rather than part of the `content` function, so that it can hold the state of the
 * selected tab.
 */
function TwoLists({ children }: { children: ReactNode }) {
  const [tab, setTab] = useState('one');
  const tabs = ['one', 'two'].map((value) => ({ value, label: `List ${value}` }));
  return (
    <Tabs tabs={tabs} value={tab} onChange={setTab}>
      <TabBar />
      <TabPages>
        {() => <div className="h-full overflow-y-auto overscroll-contain pb-4">{children}</div>}
      </TabPages>
    </Tabs>
  );
}

const fillIn = () =>
  openSheet<void>({
    title: 'A long form',
    // `SheetFooter` must come last and relies on the default side padding: its negative margins
    // cancel the padding at the sides and bottom of the scrolling content. With `void` as the
    // result type, `close()` needs no value.
    content: (close) => (
      <div className="space-y-4">
        {rows.slice(0, 12).map((row) => (
          <TextField key={row} label={row} value="" onChange={() => {}} />
        ))}
        <SheetFooter>
          <Button label="Confirm" onClick={() => close()} />
        </SheetFooter>
      </div>
    ),
  });

const preview: Preview = {
  'as a component': FormSheet,
  'from code': <Button label="A long list" onClick={choose} />,
  'a form with its button': <Button label="A long form" onClick={fillIn} />,
  'lists that scroll themselves': <Button label="Two lists" onClick={chooseFromTwo} />,
  tip: (
    <Button
      label="A tip"
      onClick={() =>
        showTip({
          title: '跟单金额',
          message: '专门用于跟随该带单员的总投资金额，将从您的交易资金中隔离。',
        })
      }
    />
  ),
};

export default preview;
