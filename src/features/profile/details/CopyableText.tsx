import { Copy } from 'lucide-react';
import { Icon } from '@/ui-kit/Icon';

/** Text with a copy icon. The row around it handles the tap. */
export const CopyableText = ({ text }: { readonly text: string }) => (
  <span className="flex items-center gap-2">
    {text}
    <Icon icon={Copy} size={14} />
  </span>
);
