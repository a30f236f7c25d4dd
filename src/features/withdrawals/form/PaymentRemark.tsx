/*
 * Shows a collapsible text area for the remark, open at first. The parent holds the text, and this
 * component keeps only whether the area is open.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TextArea } from '@/ui-kit/TextArea/TextArea';

const MAX_LENGTH = 30;

interface PaymentRemarkProps {
  value: string;
  onChange: (remark: string) => void;
}

/** Message to the payee. Collapsing the field clears it. */
export function PaymentRemark({ value, onChange }: PaymentRemarkProps) {
  const t = useText();
  const [isOpen, setOpen] = useState(true);
  // Hiding the area alone would leave the text in the parent, and a remark the user no longer sees
  // would still be sent. Opening reports an empty text as well, which changes nothing after a
  // collapse.
  const toggle = () => {
    setOpen(!isOpen);
    onChange('');
  };
  return (
    <div>
      <PressableSurface
        aria-expanded={isOpen}
        onClick={toggle}
        className="touch-target mb-2 flex w-full items-center justify-between rounded-md font-medium text-14"
      >
        {t('assets_dwRemark')}
        <Icon
          icon={ChevronDown}
          size={16}
          className={`text-tertiary transition-transform ${isOpen ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      {isOpen && (
        <TextArea
          aria-label={t('assets_dwRemark')}
          placeholder={t('assets_dwRemarkHint')}
          value={value}
          onChange={onChange}
          minLines={1}
          maxLines={4}
          maxLength={MAX_LENGTH}
        />
      )}
    </div>
  );
}
