import { useState } from 'react';
import { View } from 'react-native';
import { PictureViewer, type Viewed } from '../pictures/PictureViewer';
import { DragSortImageGrid, type DragSortImageGridProps } from './DragSortImageGrid';
import { FormFieldTitle } from './FormFieldTitle';
import { formFieldStyles } from './formFieldStyles';

interface ImageUploadFieldProps
  extends Omit<DragSortImageGridProps, 'dataSource' | 'maxLength' | 'onClickItem'> {
  images?: readonly string[];
  title: string;
  required?: boolean;
  /** The largest number of pictures. Without it none can be added. */
  max?: number;
}

/** A form field for several pictures. A tap opens the large picture. */
export function ImageUploadField({ images = [], title, required, max, ...grid }: ImageUploadFieldProps) {
  const [viewed, setViewed] = useState<Viewed>();
  return (
    <View style={formFieldStyles.field}>
      <FormFieldTitle title={title} required={required} />
      <DragSortImageGrid
        {...grid}
        dataSource={images}
        maxLength={max}
        onClickItem={(_pictures, _picture, index) => setViewed({ images, index })}
      />
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </View>
  );
}
