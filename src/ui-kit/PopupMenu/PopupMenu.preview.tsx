import { Ellipsis, Pencil, Trash2 } from 'lucide-react';
import { Button } from '../Button/Button';
import { IconButton } from '../IconButton/IconButton';
import type { Preview } from '../preview/Preview';
import { TapTooltip } from '../TapTooltip/TapTooltip';
import { TipsBar } from '../TipsBar/TipsBar';
import { showToast } from '../Toast/showToast';
import { PopupMenu } from './PopupMenu';

const days = [7, 15, 30, 180];
const message = '开启后，到期的产品会自动续投。';

const preview: Preview = {
  actions: (
    <div className="flex justify-end">
      <PopupMenu
        trigger={<IconButton icon={Ellipsis} label="More" onClick={() => {}} />}
        entries={[
          { label: '编辑', icon: Pencil, onSelect: () => showToast('编辑') },
          { label: '删除', icon: Trash2, danger: true, onSelect: () => showToast('删除') },
        ]}
      />
    </div>
  ),
  choice: (
    <PopupMenu
      fitTrigger
      trigger={<Button kind="outlined" label="30 days" onClick={() => {}} />}
      entries={days.map((count) => ({
        label: `${count} days`,
        selected: count === 30,
        onSelect: () => showToast(`${count}`),
      }))}
    />
  ),
  tooltips: (
    <div className="flex items-center justify-between">
      <TapTooltip message={message} side="bottom" />
      <TapTooltip message={message} />
      <TapTooltip message={message} side="top">
        APR
      </TapTooltip>
      <TapTooltip message={message} side="left" />
    </div>
  ),
  'tips bar': <TipsBar>{message}</TipsBar>,
};

export default preview;
