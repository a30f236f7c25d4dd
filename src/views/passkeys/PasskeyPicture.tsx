import { FingerprintPattern } from 'lucide-react';
import { Icon } from '@/ui-kit/Icon';

/** It breathes while the device waits for a finger or a face. */
export const PasskeyPicture = ({ waiting }: { readonly waiting: boolean }) => (
  <span
    className={`mx-auto grid size-28 place-items-center rounded-full bg-accent/12 text-accent ${waiting ? 'animate-pulse' : ''}`}
  >
    <Icon icon={FingerprintPattern} size={56} />
  </span>
);
