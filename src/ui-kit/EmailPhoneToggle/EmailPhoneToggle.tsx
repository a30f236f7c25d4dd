import { Mail, Smartphone } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface EmailPhoneToggleProps {
  emailSelected: boolean;
  onChange: (emailSelected: boolean) => void;
}

/**
 * Switches a field between email and phone, such as the one for a verification code. Displayed
 * beside the field's label.
 */
export function EmailPhoneToggle({ emailSelected, onChange }: EmailPhoneToggleProps) {
  const t = useText();
  return (
    <PressableSurface
      aria-label={t(emailSelected ? 'kit_usePhone' : 'kit_useEmail')}
      onClick={() => onChange(!emailSelected)}
      className="touch-target flex h-7 rounded-lg bg-fill-strong p-0.5 text-secondary"
    >
      <span
        className={`absolute size-6 rounded-md bg-surface shadow-sm transition-transform duration-220 ease-in-out ${emailSelected ? '' : 'translate-x-full rtl:-translate-x-full'}`}
      />
      {[Mail, Smartphone].map((icon, index) => (
        <span
          key={icon.displayName}
          className={`relative grid size-6 place-items-center transition-colors duration-220 ${emailSelected === (index === 0) ? 'text-primary' : ''}`}
        >
          <Icon icon={icon} size={16} />
        </span>
      ))}
    </PressableSurface>
  );
}
