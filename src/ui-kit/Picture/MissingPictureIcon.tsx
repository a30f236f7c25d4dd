import { ImageOff } from 'lucide-react';
import { Icon } from '../Icon';

export const MissingPictureIcon = () => <Icon icon={ImageOff} className="max-w-1/2" />;
