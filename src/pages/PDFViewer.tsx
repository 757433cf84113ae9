import { View } from 'react-native';
import { PdfView } from '../platform/PdfView';
import type { ScreenProps } from '../shell/navigation';
import { commonStyles } from '../ui/commonStyles';

/** Shows a PDF. For files of the service itself, the address needs `withPrivateToken`. */
export default function PDFViewer({ route }: ScreenProps<'PDFViewer'>) {
  return (
    <View style={commonStyles.container}>
      <PdfView uri={route.params.uri} />
    </View>
  );
}
