import { StyleSheet, View } from 'react-native';
import library from '../../image/chat_more_library.png';
import routine from '../../image/chat_more_routine.png';
import { themeConstants } from '../../theme';
import { IconTitleButton } from '../../ui/IconTitleButton';

interface ChatMoreSelectorProps {
  onLibrary: () => void;
  onRoutine: () => void;
}

/** The panel with the other things to send: pictures and quick replies. */
export const ChatMoreSelector = ({ onLibrary, onRoutine }: ChatMoreSelectorProps) => (
  <View style={styles.panel}>
    <IconTitleButton image={library} title="相册" onPress={onLibrary} />
    <IconTitleButton image={routine} title="常用语" onPress={onRoutine} />
  </View>
);

const styles = StyleSheet.create({
  panel: {
    minHeight: 90,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 30,
    paddingHorizontal: 20,
    paddingVertical: 10,
    // The buttons' pictures have white tiles, so the panel needs a coloured background.
    backgroundColor: themeConstants.SELECTABLE_BACK_COLOR,
  },
});
