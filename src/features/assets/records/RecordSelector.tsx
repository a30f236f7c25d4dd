/*
 * Lets the user pick a kind of record in two steps. A tap on a group in the first column changes
 * only the local state and thus the second column. The parent hears of a choice through `onSelect`
 * only when a kind is tapped.
 */
import { useState } from 'react';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { RECORD_GROUPS, RECORD_KINDS, type RecordGroup, type RecordKind } from '@/views/records';

interface RecordSelectorProps {
  readonly current: RecordKind;
  /**
   * Limits only the second column. The first one displays every group, even if none of these kinds
   * belongs to it.
   */
  readonly choices: readonly RecordKind[];
  readonly onSelect: (kind: RecordKind) => void;
}

/**
 * Object.keys returns plain strings, hence the cast. The order of the keys is the order of the
 * buttons.
 */
const groups = Object.keys(RECORD_GROUPS) as RecordGroup[];

/** Two columns: transactions or orders, and the pages of the selected group. */
export function RecordSelector({ current, choices, onSelect }: RecordSelectorProps) {
  const t = useText();
  // `current` sets the group only on the first render. If it changes later, the selected group
  // stays.
  const [selectedGroup, setGroup] = useState<RecordGroup>(RECORD_KINDS[current].group);
  return (
    <div className="flex flex-1 border-t">
      <div className="w-[38%] space-y-1 border-e p-2">
        {groups.map((group) => (
          <ChoiceButton
            key={group}
            selected={group === selectedGroup}
            onClick={() => setGroup(group)}
            className="min-h-11 w-full rounded-lg px-2 font-medium text-14"
          >
            {t(RECORD_GROUPS[group])}
          </ChoiceButton>
        ))}
      </div>
      <div className="min-w-0 flex-1 p-2">
        {choices
          .filter((kind) => RECORD_KINDS[kind].group === selectedGroup)
          .map((kind) => (
            <PressableSurface
              key={kind}
              aria-pressed={kind === current}
              onClick={() => onSelect(kind)}
              className={`block min-h-11 w-full rounded-lg px-3 text-start font-medium text-14 ${kind === current ? 'text-primary' : 'text-secondary'}`}
            >
              {t(RECORD_KINDS[kind].label)}
            </PressableSurface>
          ))}
      </div>
    </div>
  );
}
