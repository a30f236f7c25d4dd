import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TextField } from '@/ui-kit/TextField/TextField';

interface InvitationCodeFieldProps {
  readonly value: string;
  readonly onChange: (code: string) => void;
}

/** Optional field, collapsed until the user taps its label. Collapsing it again clears the code. */
export function InvitationCodeField({ value, onChange }: InvitationCodeFieldProps) {
  const t = useText();
  const [open, setOpen] = useState(value !== '');
  return (
    // Has the same height when collapsed, so that the content below doesn't move.
    <div className="min-h-22">
      <PressableSurface
        aria-expanded={open}
        onClick={() => {
          setOpen(!open);
          if (open) onChange('');
        }}
        className="flex min-h-8 items-center gap-1 rounded-md text-14 text-secondary"
      >
        {t('authentication_inviteCodeOptional')}
        <Icon
          icon={ChevronDown}
          size={16}
          className={`transition-transform duration-300 ${open ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      {open && (
        <TextField
          size="extraLarge"
          name="invitation-code"
          aria-label={t('authentication_inviteCodeOptional')}
          placeholder={t('authentication_enterInviteCode')}
          value={value}
          onChange={(code) => onChange(code.trim())}
          // Invitation codes are in capital letters.
          autoCapitalize="characters"
          autoFocus={value === ''}
        />
      )}
    </div>
  );
}
