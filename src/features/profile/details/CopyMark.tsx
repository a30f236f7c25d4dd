import { Copy } from 'lucide-react';
import { Icon } from '@/ui-kit/Icon';

/** A text that is copied by a tap on its row. */
export const CopyMark = ({ text }: { readonly text: string }) => (
  <span className="flex items-center gap-2">
    {text}
    <Icon icon={Copy} size={14} />
  </span>
);
