import { useState } from 'react';
import { Button } from '../Button/Button';
import { confirm } from '../ConfirmDialog/confirm';
import { ListRow } from '../ListRow/ListRow';
import { OverlayHost } from '../overlays/OverlayHost';
import type { Preview } from '../preview/Preview';
import { showToast } from '../Toast/showToast';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';
import { openSheet } from './openSheet';
import { Sheet } from './Sheet';

const rows = Array.from({ length: 30 }, (_, index) => `Row ${index + 1}`);

function Shown() {
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <Button label="A sheet with a form" onClick={() => setOpen(true)} />
      <Sheet
        open={open}
        onClose={close}
        title="调整杠杆"
        footer={
          <TwoButtonBar
            secondary={{ label: 'Cancel', onClick: close }}
            primary={{
              label: 'Confirm',
              onClick: async () => {
                if (
                  await confirm({
                    title: 'Sure?',
                    message: 'It can’t be undone.',
                    cancelText: 'No',
                  })
                )
                  close();
              },
            }}
          />
        }
      >
        <input className="h-11 w-full rounded-lg bg-fill px-3" aria-label="Leverage" />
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
  'as a component': Shown,
  'from code': <Button label="A long list" onClick={choose} />,
  host: <OverlayHost />,
};

export default preview;
