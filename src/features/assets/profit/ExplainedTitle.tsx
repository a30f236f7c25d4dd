/*
 * Puts a help button next to a section's heading; pressing it opens a tip with the same title and
 * the explanation, which therefore takes no room in the section itself.
 */
import { CircleHelp } from 'lucide-react';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { showTip } from '@/ui-kit/TipSheet/showTip';

interface ExplainedTitleProps {
  readonly title: string;
  readonly explanation: string;
}

export function ExplainedTitle({ title, explanation }: ExplainedTitleProps) {
  const t = useText();
  return (
    <div className="flex items-center gap-1">
      <h2 className="font-bold text-16">{title}</h2>
      <IconButton
        icon={CircleHelp}
        size="small"
        label={t('kit_explain')}
        onClick={() => showTip({ title, message: explanation })}
        className="text-tertiary"
      />
    </div>
  );
}
