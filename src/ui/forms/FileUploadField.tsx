import { View } from 'react-native';
import add from '../../image/upload_file.png';
import chosen from '../../image/upload_file_done.png';
import { FormFieldTitle } from './FormFieldTitle';
import { formFieldStyles } from './formFieldStyles';
import { UploadThumbnail } from './UploadThumbnail';

interface FileUploadFieldProps {
  /** The chosen file, or the address of a stored one. The field only shows whether there is a file. */
  fileDic?: object | string | null;
  title: string;
  required?: boolean;
  onUpload: () => void;
  onClose?: () => void;
}

/** A form field for a PDF file. */
export function FileUploadField({ fileDic, title, required, onUpload, onClose }: FileUploadFieldProps) {
  return (
    <View style={formFieldStyles.field}>
      <FormFieldTitle title={title} required={required} />
      <UploadThumbnail
        label={title}
        image={fileDic ? chosen : undefined}
        uploader={add}
        imageStyle={formFieldStyles.tile}
        containerStyle={formFieldStyles.tileFrame}
        onPress={onUpload}
        onClose={onClose}
      />
    </View>
  );
}
