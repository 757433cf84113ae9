/*
 * Asks the service which forms it offers and shows them as cards, with pictures or as plain boxes.
 * A tap goes through `choose`, which picks the next page by the option's type, or first opens a
 * question or the membership modal. The loading view covers the time until there are options, and
 * its retry function is also what the membership hook receives, so both repeat the same request.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import closeIcon from '../image/navigation_close.png';
import { alert } from '../platform/dialogs';
import { screenWidth } from '../shell/commonUtils';
import type { ScreenProps } from '../shell/navigation';
import { useOnClose } from '../shell/useOnce';
import { fetchForms } from '../store/actions/homeActions';
import type { ComposeOption } from '../store/records/home';
import type { RecruitOptions } from '../store/records/recruit';
import { palette, themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { VipRequiredModal } from '../ui/layers/VipRequiredModal';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { useAnswer } from '../ui/useAnswer';
import { useMembershipStart } from '../ui/useMembershipStart';

/** The menu of what can be published. The service defines its options. */
export default function SelectComposeType({ navigation, route }: ScreenProps<'SelectComposeType'>) {
  // Keeps the parameters of the first render, so the request's type and the callback stay the same
  // while the page is open.
  const [{ type, callBack }] = useState(route.params);
  const { answer: offer, view } = useAnswer(() => fetchForms({ type }));
  /** The chosen option, if it needs a membership that the member lacks. */
  const [gated, setGated] = useState<ComposeOption>();

  useOnClose(callBack);
  useMembershipStart(view.onRetry);

  // The service's `type` decides the route, and a type without a branch here ends in
  // EventRegister, so a new kind of option needs its own branch before the last else. `chooseMode`
  // counts as set only if it is exactly true; a missing value becomes false. An option of type
  // vip_remind doesn't navigate: it is stored in `gated`, which opens the modal with its title and
  // description.
  function choose(option: ComposeOption) {
    if (option.type === 'idea_create_form')
      navigation.navigate('ComposeIdea', { chooseMode: option.chooseMode === true });
    else if (option.type === 'group_page') navigation.navigate('SourceType', option);
    else if (option.type === 'article') navigation.navigate('RichCompose', option);
    else if (option.type === 'vip_remind') setGated(option);
    else if (option.type === 'recruit_create_form') {
      // The cast checks nothing at run time: ComposeRecruit gets whatever options the service sent
      // with this form.
      const publish = () =>
        navigation.navigate('ComposeRecruit', { options: option.options as RecruitOptions });
      // The form opens from the second button alone. Cancelling has no handler, so the member
      // stays on the menu.
      alert(
        '',
        option.alert,
        [
          { text: '取消', style: 'cancel' },
          { text: '发布', onPress: publish },
        ],
        {
          cancelable: true,
        },
      );
    } else navigation.navigate('EventRegister', option as object);
  }

  // Empty until the answer arrives. An answer without forms also counts as not loaded, so the
  // loading view stays in charge instead of an empty menu. Four options are drawn at full size,
  // while five or more use the small boxes.
  const options = offer?.forms ?? [];
  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={navigation.goBack} />
      <LoadingErrorView {...view} loaded={options.length > 0}>
        <ScrollView contentContainerStyle={styles.content}>
          <Text role="heading" aria-level={2} style={styles.title}>
            {offer?.title || '请选择您要发布什么'}
          </Text>
          <View style={styles.options}>
            {options.map((option) => (
              <Option
                key={`${option.type} ${option.title}`}
                data={option}
                small={options.length > 4}
                onPress={() => choose(option)}
              />
            ))}
          </View>
        </ScrollView>
      </LoadingErrorView>
      <VipRequiredModal
        visible={!!gated}
        title={gated?.title}
        description={gated?.description}
        onClose={() => setGated(undefined)}
        onConfirm={() => {
          // Clearing the option closes the modal before Elite opens. If it stayed set, the modal
          // would still be there when the member comes back.
          setGated(undefined);
          navigation.navigate('Elite', { entry: 'projects' });
        }}
      />
    </View>
  );
}

interface OptionProps {
  data: ComposeOption;
  /** Used when there are many options, two in a row. */
  small: boolean;
  onPress: () => void;
}

/**
 * Draws one of two looks. An option with an image fills a card with it, and `small` and the
 * option's own `border` have no effect there, because the frame takes its colour from the image's
 * `border`. An option without an image is a box with its title.
 */
function Option({ data: { title, image, border }, small, onPress }: OptionProps) {
  // Turns true when the picture has loaded. Until then the picture is mounted but transparent,
  // because it has to be mounted to load. If loading fails this stays false and the title remains
  // readable.
  const [drawn, setDrawn] = useState(false);
  if (image) {
    const frame = image.border ? { borderWidth: 1, borderColor: image.border } : undefined;
    return (
      <Touch label={title} dim={0.9} style={[styles.card, frame]} onPress={onPress}>
        {/* The picture contains the title, so this text shows only until it has loaded. */}
        {drawn ? null : <Text style={styles.drawnTitle}>{title}</Text>}
        <Picture
          source={{ uri: image.uri }}
          label=""
          style={[styles.drawing, !drawn && styles.unseen]}
          onLoad={() => setDrawn(true)}
        />
      </Touch>
    );
  }
  // Later styles win, so `small` replaces the size of 250 by 100, and a `border` from the service
  // colours both the frame and the title in place of the main colour.
  return (
    <Touch
      dim={0.7}
      style={[styles.option, small && styles.small, border ? { borderColor: border } : undefined]}
      onPress={onPress}
    >
      <Text style={[styles.optionTitle, border ? { color: border } : undefined]}>{title}</Text>
    </Touch>
  );
}

const { MAIN_COLOR, SUBTITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The 64 is the content's padding of 32 on both sides. On a screen 375 wide a card is 311 wide and
 * about 171 high.
 */
const cardWidth = screenWidth - 64;
/**
 * The sizes of the small boxes depend on each other. On a screen 320 wide two of them take 2 × 128
 * plus the gap of 10, so 266. The padding leaves 256, and the negative margins of 6 on both sides
 * raise that to 268, just enough. A wider gap or box would put them one below the other.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  content: { paddingHorizontal: 32, paddingTop: 10, paddingBottom: 40 },
  title: { fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: TEXT_COLOR },
  options: {
    marginTop: 20,
    // Makes two options fit in a row on the narrowest phone.
    marginHorizontal: -6,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-evenly',
    rowGap: 20,
    columnGap: 10,
  },
  card: {
    width: cardWidth,
    height: (cardWidth * 17) / 31,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: palette.skeleton,
  },
  /** The same place as the title inside the pictures. */
  drawnTitle: {
    marginTop: 23,
    marginLeft: 22,
    fontSize: 20,
    lineHeight: 28,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  drawing: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
  unseen: { opacity: 0 },
  option: {
    width: 250,
    height: 100,
    borderWidth: 1,
    borderColor: MAIN_COLOR,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  small: { width: 0.4 * screenWidth, height: 75 },
  optionTitle: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: MAIN_COLOR },
});
