import type { LucideIcon } from 'lucide-react';

interface IconProps {
  /** From `lucide-react`, or drawn by hand with its `createLucideIcon`. */
  icon: LucideIcon;
  size?: number;
  className?: string;
  /** For an icon that stands alone. Beside a text it only decorates. */
  label?: string;
}

/** `<Icon icon={Star} className="text-accent" />`: a screen loads the icons that it imports. */
export function Icon({ icon: Drawing, size = 20, className = '', label }: IconProps) {
  const name = label ? { role: 'img', 'aria-label': label } : {};
  return <Drawing size={size} strokeWidth={1.75} className={`shrink-0 ${className}`} {...name} />;
}
