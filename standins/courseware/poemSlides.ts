import { poemPageElement } from './poemPageElement'

/** A verse with a short translation, and a prose text whose lines take several rows. */
export const poemSlides = [
  {
    SlideName: '静夜思（古诗词）',
    Elements: [
      poemPageElement({
        id: 'quiet-night',
        title: '静夜思',
        author: '李白',
        dynasty: '唐',
        kind: 'shi',
        lines: [
          ['床前明月光，', '明亮的月光洒在床前，'],
          ['疑是地上霜。', '好像地上泛起了一层白霜。'],
          ['举头望明月，', '我抬起头来，看那天窗外空中的明月，'],
          ['低头思故乡。', '不由得低头沉思，想起远方的家乡。'],
        ],
        introduction: '《静夜思》是唐代诗人李白所作的一首五言古诗。\n诗中描绘了秋日夜晚，诗人抬头望月的所感。',
        authorIntroduction: '李白（701年—762年），字太白，号青莲居士，唐代伟大的浪漫主义诗人，被后人誉为“诗仙”。',
      }),
    ],
  },
  {
    SlideName: '陋室铭（古诗词）',
    Elements: [
      poemPageElement({
        id: 'humble-room',
        title: '陋室铭',
        author: '刘禹锡',
        dynasty: '唐',
        kind: 'wen',
        lines: [
          [
            '    山不在高，有仙则名。水不在深，有龙则灵。斯是陋室，惟吾德馨。苔痕上阶绿，草色入帘青。',
            '    山不在于高，有了神仙就会有名气。水不在于深，有了龙就会有灵气。这是简陋的房子，只是我品德好就感觉不到简陋了。',
          ],
          [
            '    谈笑有鸿儒，往来无白丁。可以调素琴，阅金经。无丝竹之乱耳，无案牍之劳形。',
            '    到这里谈笑的都是博学之人，来往的没有知识浅薄之人，可以弹奏不加装饰的琴，阅读佛经。',
          ],
          [
            '    南阳诸葛庐，西蜀子云亭。孔子云：何陋之有？',
            '    南阳有诸葛亮的草庐，西蜀有扬子云的亭子。孔子说：有什么简陋的呢？',
          ],
        ],
        introduction: '《陋室铭》是唐代文学家刘禹锡所创作的一篇托物言志骈体铭文。',
        authorIntroduction: '刘禹锡（772年—842年），字梦得，唐代文学家、哲学家，有“诗豪”之称。',
      }),
    ],
  },
]
