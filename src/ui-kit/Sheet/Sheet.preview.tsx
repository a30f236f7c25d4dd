import { useState } from 'react';
import { Button } from '../Button/Button';
import { confirm } from '../ConfirmDialog/confirm';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { TextField } from '../TextField/TextField';
import { showTip } from '../TipSheet/showTip';
import { showToast } from '../Toast/showToast';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';
import { openSheet } from './openSheet';
import { Sheet } from './Sheet';

const rows = Array.from({ length: 30 }, (_, index) => `Row ${index + 1}`);

function FormSheet() {
  const [open, setOpen] = useState(false);
  const [amount, setAmount] = useState('');
  const close = () => setOpen(false);
  const submit = async () => {
    const agreed = await confirm({ message: 'Change the amount?', cancelText: 'No' });
    if (agreed) close();
  };
  return (
    <>
      <Button label="A form that asks again" onClick={() => setOpen(true)} />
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

async function choose() {
  const row = await openSheet<string>({
    title: 'A long list',
    padding: 'none',
    content: (close) =>
      rows.map((row) => <ListRow key={row} title={row} onClick={() => close(row)} />),
  });
  showToast(row ?? 'Nothing chosen');
}

const preview: Preview = {
  'as a component': FormSheet,
  'from code': <Button label="A long list" onClick={choose} />,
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
