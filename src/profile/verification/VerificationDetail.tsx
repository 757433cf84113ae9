/*
 * Loads one member's verification and shows it as two cards, one for the legal name and one for
 * the credit. Each card's flag picks coloured or grey pictures, while its texts are printed as the
 * service sent them. If the name card has a tip, the tip opens the form for verifying a name and
 * hands it this page's reload, so that the cards can be requested again after a successful check.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import creditCard from '../../image/card_credit.png';
import noCreditCard from '../../image/card_credit_gray.png';
import nameCard from '../../image/card_name.png';
import noNameCard from '../../image/card_name_gray.png';
import check from '../../image/check.png';
import noNameLogo from '../../image/home_verification_realNameGrayLogo.png';
import nameLogo from '../../image/home_verification_realNameLogo.png';
import noCreditLogo from '../../image/home_verification_zhimaGrayLogo.png';
import creditLogo from '../../image/home_verification_zhimaLogo.png';
import noCheck from '../../image/pending_check.png';
import { screenWidth } from '../../shell/commonUtils';
import type { ScreenProps } from '../../shell/navigation';
import { fetchVerification } from '../../store/actions/homeActions';
import type { VerificationCard } from '../../store/records/member';
import { themeConstants } from '../../theme';
import { commonStyles } from '../../ui/commonStyles';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { useAnswer } from '../../ui/useAnswer';

/** Shows what the service has verified about a member, in the service's words. */
export default function VerificationDetail({ navigation, route }: ScreenProps<'VerificationDetail'>) {
  // The view part is spread into the loading view below. Its onRetry also serves as the func of
  // the name form, which calls it before it closes.
  const { answer, view } = useAnswer(() => fetchVerification(route.params.userId));
  // The empty object lets this line run before an answer has arrived; all three values are then
  // undefined. The page counts as loaded when both cards are there, so an answer with just one of
  // them doesn't count.
  const { zhima_name: name, zhima_credit: credit, speed_verify: speedVerify } = answer?.data ?? {};
  return (
    <LoadingErrorView {...view} loaded={!!name && !!credit}>
      <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.content}>
        {name ? (
          <Card
            card={name}
            ground={name.verification ? nameCard : noNameCard}
            logo={name.verification ? nameLogo : noNameLogo}
            lines={2}
          >
            {name.tip ? (
              <Touch
                hitSlop={12}
                style={styles.tip}
                onPress={() =>
                  navigation.navigate('VerificationName', { speedVerify, func: () => void view.onRetry() })
                }
              >
                <Text style={styles.tipText}>{name.tip}</Text>
              </Touch>
            ) : null}
          </Card>
        ) : null}
        {credit ? (
          <Card
            card={credit}
            ground={credit.verification ? creditCard : noCreditCard}
            logo={credit.verification ? creditLogo : noCreditLogo}
            lines={1}
          />
        ) : null}
      </ScrollView>
    </LoadingErrorView>
  );
}

/**
 * The caller picks ground and logo by card.verification, and the card picks its check mark by the
 * same flag. Keep the two in step, or a card could show a check mark on a grey ground.
 */
interface CardProps {
  card: VerificationCard;
  /**
   * Fills the whole card behind its texts. Like the logo, it is the number that an image import
   * gives.
   */
  ground: number;
  logo: number;
  /** How many of the card's lines are shown at its foot. */
  lines: number;
  /**
   * Placed below the coloured area, outside its clipped corners. The name card puts its tip here.
   */
  children?: ReactNode;
}

/**
 * Drawing order matters: the ground comes first and lies behind the texts, and the logo comes last
 * and lies on top. With lines at 2, a footer of three lines loses its third, and a missing footer
 * shows nothing. The lines serve as their own keys, so they need to differ within a card.
 */
const Card = ({ card, ground, logo, lines, children }: CardProps) => (
  <View style={styles.section}>
    <View style={styles.header}>
      <Picture source={card.verification ? check : noCheck} style={styles.check} />
      <Text role="heading" aria-level={2} style={styles.headerText}>
        {card.header}
      </Text>
    </View>
    <View style={styles.card}>
      <Picture source={ground} style={styles.ground} />
      <View style={styles.texts}>
        <View>
          <Text style={styles.title}>{card.title}</Text>
          <Text style={styles.subtitle}>{card.subtitle}</Text>
        </View>
        <View>
          {(card.footer ?? []).slice(0, lines).map((line) => (
            <Text key={line} style={styles.footer}>
              {line}
            </Text>
          ))}
        </View>
      </View>
      <Picture source={logo} style={styles.logo} />
    </View>
    {children}
  </View>
);

const { MINITEXT_FONT, RED_COLOR, SUBTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * Leaves 15 on either side, matching the padding of the content. It is computed once, when the
 * module loads. On a screen 375 wide the card is 345 wide and at least 345 * 0.547, about 189,
 * high; longer texts can make it higher.
 */
const width = screenWidth - 30;
/**
 * The ground is positioned absolutely at full size, so it follows a card that grows with its
 * texts, and overflow on the card cuts it to the rounded corners.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: 15, paddingBottom: 40 },
  section: { marginTop: 15, marginBottom: 25 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 10 },
  check: { width: 18, height: 18 },
  headerText: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  card: { width, minHeight: width * 0.547, borderRadius: 10, overflow: 'hidden' },
  ground: { position: 'absolute', width: '100%', height: '100%' },
  texts: { flex: 1, padding: 20, justifyContent: 'space-between', gap: 20 },
  title: { fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: WHITE_COLOR },
  subtitle: { marginTop: 4, fontSize: SUNTEXT_FONT, lineHeight: 20, color: WHITE_COLOR },
  footer: { fontSize: MINITEXT_FONT, lineHeight: 18, color: WHITE_COLOR },
  logo: { position: 'absolute', top: 20, right: 20, width: 40, height: 40 },
  tip: { alignSelf: 'flex-start', marginTop: 12 },
  tipText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: RED_COLOR },
});
