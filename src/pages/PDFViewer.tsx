import { View } from 'react-native';
import { PdfView } from '../platform/PdfView';
import type { ScreenProps } from '../shell/navigation';
import { commonStyles } from '../ui/commonStyles';

/** A PDF document. The address of one of the service's own files needs `withPrivateToken`. */
export default function PDFViewer({ route }: ScreenProps<'PDFViewer'>) {
  return (
    <View style={commonStyles.container}>
      <PdfView uri={route.params.uri} />
    </View>
  );
}
