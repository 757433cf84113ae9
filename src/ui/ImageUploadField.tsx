import { View } from 'react-native';
import { DragSortImageGrid, type DragSortImageGridProps } from './DragSortImageGrid';
import { FormFieldTitle } from './FormFieldTitle';
import { formFieldStyles } from './formFieldStyles';

interface ImageUploadFieldProps extends Omit<DragSortImageGridProps, 'dataSource' | 'maxLength'> {
  images?: readonly string[];
  title: string;
  required?: boolean;
  /** Room for this many pictures; without it none can be added. */
  max?: number;
}

/** A field for a list of pictures. */
export function ImageUploadField({ images, title, required, max, ...grid }: ImageUploadFieldProps) {
  return (
    <View style={formFieldStyles.field}>
      <FormFieldTitle title={title} required={required} />
      <DragSortImageGrid {...grid} dataSource={images} maxLength={max} />
    </View>
  );
}
