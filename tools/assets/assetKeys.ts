/**
 * The SDK's pictures, sounds and fonts by area. A key is "orvu_images_", the area, "_" and the name; keys are spelled
 * as stored coursewares spell them, slips included. {a,b} and {1..3} stand for one name each.
 */
const namesByArea: Record<string, string> = {
  activity: `
    ActivityThumbnail AllTrueBackground AnswerSelected AnswerSelected_en AnswerUnselected AnswerUnselected_en
    AnswersBackground AnswersItem AnswersItemBackground CheckAnswerBackground CheckAnswerBackground_Hover
    CheckAnswerBackground_Pressed ClassifyActivityFinishedBackground DifficultyType_Select DifficultyType_UnSelect
    DoubleScore Drew Drew_en ErrorAnswers ErrorAnswers_en Finger1 Finger2 Go GroupCompetition_PlayBackground
    GroupCompetition_Title HeidiLeft HeidiRight Highlight_Left Highlight_Right MiniReset MiniReset_Hover
    MiniReset_Pressed NavigationBar PartingLine Pause PauseBackground Pause_Hover Pause_Pressed Play Play_Hover
    Play_Pressed Ready Reset Reset_Hover Reset_Pressed Result ResultBackground ResultItemBackground ResultSelected
    ResultSelected_en ResultUnselected ResultUnselected_en Result_Move Result_Move_en Result_Pressed Result_Pressed_en
    Result_en RightAnswers RightAnswers_en Score TimeOut Victory VictorySpecialEffects Victory_en WrongRed allTrueTips
    arrow_left arrow_left_click arrow_left_hover arrow_right arrow_right_click arrow_right_hover audio_ActivityAudios
    audio_Button audio_Correct audio_Error audio_GameBack audio_Judge_ActivityFinish audio_Judge_Amazing
    audio_Judge_AnswerButtonClick audio_Judge_AuditoriumBackground audio_Judge_BackgroundMusic audio_Judge_ComeOnFight
    audio_Judge_Fireworks audio_Judge_FrozenAttack audio_Judge_FrozenHit audio_Judge_HammerAttack
    audio_Judge_HammerHit audio_Judge_LightingAttack audio_Judge_LightingHit audio_Judge_LoserComeBack
    audio_Judge_MagicQuestionShow audio_Judge_PlayerSpeedLine audio_Judge_QuestionCountDownEnd
    audio_Judge_QuestionCountingDown audio_Judge_ReadyGo audio_Judge_WinnerAttack audio_ReadyGo audio_Statistical
    audio_click audio_get_in audio_moveback audio_right audio_right2 audio_victory audio_wrong2 back back_click
    back_click_en back_en back_hover back_hover_en card{1..4} challenge_btn challenge_btn_click challenge_btn_hover
    check classify_answer_btn classify_answer_btn_click classify_answer_btn_hover classify_start classify_timer
    combos{0..9} competition_score cross explose{0..3} judge_{1..3} judge_answer_correct_left
    judge_answer_correct_right judge_answer_error_left judge_answer_error_right judge_answer_no_left
    judge_answer_no_right judge_answer_no_time_left judge_answer_no_time_right judge_answer_yes_left
    judge_answer_yes_right judge_answerCard_Item judge_answerCard_card judge_answerCard_correct judge_answerCard_error
    judge_edit_JudgeEditDifficulty judge_edit_JudgeEditTitle judge_explode_{1..4} judge_explode_bg judge_g judge_o
    judge_order_Pause judge_order_Pause_Hover judge_order_Pause_Pressed judge_order_lighting_{0..10}
    judge_order_num_bg judge_order_tip_bg judge_order_tip_bg_magic judge_order_tip_magic judge_punish_freeze_{1..5}
    judge_punish_freeze_attack_{1..10} judge_punish_freeze_down{1..3} judge_punish_press_5
    judge_punish_press_attack_{1..4} judge_punish_press_dust{1..8} judge_punish_thunder_{1..4}
    judge_punish_thunder_attack_{1..4} judge_punish_thunder_down{1..9} judge_result_lighting judge_result_magic
    judge_result_result_bg judge_result_same judge_result_win judge_runner_accelerate_1 judge_runner_accelerate_2
    judge_scene_side_blink_good judge_scene_side_blink_warning judge_scene_side_bottom_no
    judge_scene_side_bottom_no_click judge_scene_side_bottom_yes judge_scene_side_bottom_yes_click
    judge_scene_side_dialog_left judge_scene_side_dialog_right judge_scene_side_viewers judge_scene_start_card
    judge_scene_track_end_frames_{0..11} judge_scene_track_end_line judge_scene_track_pillar multipleCombos
    result_correct result_error`,
  animation: `
    audio_Applause audio_Arrow audio_Bomb audio_Camera audio_Cashreg audio_Chimes audio_Coin audio_Drumroll
    audio_Laser audio_Wind`,
  artboard: `
    PaintBrush{1..11} WritingBrush{1..11} bg_paper eraser pencil pencil10 pencil11 pencil12 pencil20 pencil21 pencil22
    pencil30 pencil31 pencil32 pencil40 pencil41 pencil42 pencil50 pencil51 pencil52 pencil60 pencil61 pencil62
    pencil70 pencil71 pencil72 pencil80 pencil81 pencil82 pencil90 pencil91 pencil92 pencil100 pencil101 pencil102
    pencil110 pencil111 pencil112 strokes tool_ic_art_720p tool_ic_art_pipette tool_ic_art_pipette_720
    tool_ic_art_pipette_1080 tool_ic_art_pipette_color_720 tool_ic_art_pipettec_color_1080 writing_brush`,
  audio: 'ic_sound_playing_{1..3} icon_collapse icon_expand plyr',
  common: `
    ic_back ic_close ic_feedback ic_hyperlink ic_loading_green ic_move ic_off ic_on ic_rotate loading loading_new
    loading_white slide_thumbnail_default turn_over wifi`,
  compass: `
    tool_ic_compasses_close tool_ic_compasses_close_bg tool_ic_compasses_head_bg tool_ic_compasses_left_leg
    tool_ic_compasses_move tool_ic_compasses_right_leg tool_ic_compasses_strength`,
  dictation: `
    audio_Ready_{0..10}_{female,male} audio_Ready_{15,20,100}_{female,male}
    audio_Ready_{dictation,finish,hello,interval,liang,prepare}_{female,male}
    audio_Ready_{sdictation,sinterval,startdictation,stick,tick}_{female,male} audio_Ready_hello_chinese
    audio_{fifteen,five,ten,three,twenty} answer-del answer-volume del del-hover dictation_change_title dictation_ok
    fullScreen fullScreen-hover listen-16 listen-24 listen-42 listen-again listen-again-hover listen-single-24
    listen-single-32 pause pause-hover play publish-answer shadow volumn volumn-hover`,
  failure: 'analysisFailure_pc_4 analysisFailure_pc_16 chromePlease_pc fetchFailure_pc linkFailure_pc',
  font: 'VxFont DravoEnglishHandwriting dravo_pinyin',
  geometry: `
    ic_adjust_size_normal ic_adjust_size_selected ic_fill_normal ic_fill_selected ic_geometry_cone ic_geometry_cube
    ic_geometry_cylinder ic_geometry_line ic_geometry_polygon ic_geometry_round ic_spin_normal ic_spin_selected
    tool_ic_cut_right tool_ic_geometry_circle tool_ic_geometry_cursor tool_ic_geometry_line tool_ic_geometry_square`,
  geometry3d: 'ic_mouse_cursor',
  handErase: 'handEraseIcon',
  hanzi: 'tool_ic_soun_green_24_{1..3}',
  innerBoard: `
    ic_innerboard_save ic_multi_write_24 ic_multi_write_32 ic_window_24 ic_window_32 img_scale_left img_scale_right
    innerBoard-dark innerBoard-white pickupInnerBoard slide-add watermark-black watermark-en-black watermark-en-white
    watermark-white`,
  live: `
    btn_live_board btn_live_board_active btn_live_eraser btn_live_eraser_active btn_live_exit btn_live_exit_active
    btn_live_folder btn_live_folder_active btn_live_modal_close btn_live_packup btn_live_packup_active btn_live_pen
    btn_live_pen_active btn_live_selector btn_live_selector_active btn_live_voice btn_live_voice_active
    curser_live_pen`,
  mindMap: `
    ic_delete ic_edit ic_edit_finish ic_image ic_video ic_voice lineSkin_fish_biasWithRadius lineSkin_fish_ellipse
    lineSkin_fish_polyLineWithRadius lineSkin_fish_straightLine lineSkin_ic_fish_biasWithRadius
    lineSkin_ic_fish_ellipse lineSkin_ic_fish_polyLineWithRadius lineSkin_ic_fish_straightLine
    lineSkin_ic_mind_biasWithRadius lineSkin_ic_mind_brace lineSkin_ic_mind_ellipse
    lineSkin_ic_mind_polyLineWithRadius lineSkin_ic_mind_straightLine lineSkin_ic_none lineSkin_ic_org_biasWithRadius
    lineSkin_ic_org_brace lineSkin_ic_org_ellipse lineSkin_ic_org_polyLineWithRadius lineSkin_ic_org_straightLine
    lineSkin_mind_biasWithRadius lineSkin_mind_brace lineSkin_mind_ellipse lineSkin_mind_polyLineWithRadius
    lineSkin_mind_straightLine lineSkin_org_biasWithRadius lineSkin_org_brace lineSkin_org_ellipse
    lineSkin_org_polyLineWithRadius lineSkin_org_straightLine mindSkin_fishBlack mindSkin_fishBlue mindSkin_fishOrange
    mindSkin_fishPurple mindSkin_fishRed mindSkin_fishTransform mindSkin_fishUnderline mindSkin_fishWhite
    mindSkin_mindBlack mindSkin_mindBlue mindSkin_mindOrange mindSkin_mindPurple mindSkin_mindRed
    mindSkin_mindTransform mindSkin_mindUnderline mindSkin_mindWhite mindSkin_orgBlack mindSkin_orgBlue
    mindSkin_orgOrange mindSkin_orgPurple mindSkin_orgRed mindSkin_orgTransform mindSkin_orgWhite
    nodeSkin_button_{1..8} summaryTool_bottom summaryTool_hoverTop summaryTool_summaryHoverBottom summaryTool_top`,
  oralEnglishTesting: 'tcommon_ic_setting tool_ic_englishreading',
  pager: 'thumbnail',
  piano: `
    audio_piano_a{48..57} audio_piano_a{65..90}
    audio_piano_b{49,50,52,53,54,56,57,66,67,68,69,71,72,73,74,76,79,80,81,83,84,86,87,89,90}
    {black,left_white,middle_white,right_white}_{click,foucs,nomal,press}_key do re mi fa sol la si
    {longer,short}_button_{click,hover,nomal} C1 beat3 beat4 bigSemitone bigSemitoneDrop end2_big end2_small end4 half
    halfNote quarter smallSemitone smallSemitoneDrop treble musicNameBg musicScore pianoCover pianoKeyBg piano_logo`,
  picture: `
    {cross,flower,inner-shadow,shadow-bottom}_{01,02,03}_{top,bottom,left,right}-bar
    {cross,flower,inner-shadow,shadow-bottom}_{01,02,03}_{left,right}-{top,bottom}-corner loading placeholder`,
  planet: `
    {diqiu,haiwangxing,huoxing,jinxing,muxing,shuixing,taiyang,tianwangxing,tuxing}{,_2x,_43,_43_2x}
    {1yuehaipingmiandengyaxian,7yuehaipingmiandengyaxian,biaomianyangliu,jiangshuifenbu}{,_2x,_43,_43_2x}
    {liudabankuai,ludizirandai,qihoufenbu,qiwenfenbu,renkoufenbu}{,_2x,_43,_43_2x}
    {icon,texture}_{earth,jupiter,mars,mercury,neptune,saturn,sun,uranus,venus} texture_darksky texture`,
  poetry: `
    btn_Close btn_Close_click btn_Close_gray btn_Close_hover ic_back_hover ic_back_normal ic_back_pressed ic_icon
    ic_poetry_blue ic_poetry_search ic_tab_me ic_tab_poet ic_tab_textbook line my_poetry_not_found poet_bg poetry_bg
    sub_script_my_poetry tab_focus top_bg_teaching works_cover works_focus`,
  questionCard: 'collapsed notCollapsed questionBank',
  ruler: `
    ruler_tool_compasses ruler_tool_ruler ruler_tool_triangle tool_ic_ruler tool_ic_ruler_close tool_ic_ruler_srotate
    tool_ic_ruler_strength tool_ic_triangle_close tool_ic_triangle_rotate tool_ic_triangle_scale`,
  shape: `
    lines_dash lines_dotDash lines_doubleArrow lines_doubleDotArrow lines_endArrow lines_endDotArrow lines_longDash
    lines_normal lines_startArrow lines_startDotArrow shape{1..15} shapeToolbarItem`,
  sketchpad: 'eraser pen',
  slide: `
    loading phone-preview phone-slide-arrow-down phone-slide-arrow-left phone-slide-arrow-right phone-slide-arrow-up`,
  stageTool: 'ic_concise_off ic_concise_on ic_end_display ic_exit_fullscreen ic_fullscreen',
  table: 'black blue grey orange red white',
  text: 'material{1..4}',
  'third-tool': `
    ic_iframe_experiment ic_iframe_math_board ic_iframe_periodic_table ic_iframe_physical_graph
    ic_iframe_question_card ic_iframe_video`,
  timer: 'TimerEnding TimerWarning',
  toolbar: 'eraser-1x eraser-2x eraser-slide-1x eraser-slide-2x pencil-1x pencil-2x pointer_large pointer_small',
  'vocabulary-page': 'page_bg_thumbnail-{1..6}',
  widget: 'ic_rotate_origin ic_spin',
  'word-card': `
    collapsed ic_search ic_search_hover icon_add-hover icon_add-word-card icon_add icon_delete-hover icon_delete
    icon_edit icon_finish icon_read icon_read_disabled icon_read_hover icon_read_press icon_reading
    icon_vocabulary-page icon_word-card-dialog-icon icon_word-card-display icon_word-card-no-result
    icon_word-card-warn notCollapsed sound`,
}

const oneGroup = /\{([^{}]*)\}/

function expand(name: string): string[] {
  const [group, content] = oneGroup.exec(name) ?? []
  if (!group) return [name]
  const [first, last] = content.split('..').map(Number)
  const parts = content.includes('..')
    ? Array.from({ length: last - first + 1 }, (_, index) => String(first + index))
    : content.split(',')
  return parts.flatMap((part) => expand(name.replace(group, part)))
}

const keysOfArea = ([area, names]: [string, string]) =>
  names
    .trim()
    .split(/\s+/)
    .flatMap(expand)
    .map((name) => `orvu_images_${area}_${name}`)

/** Every key, each once. */
export const assetKeys = [
  ...Object.entries(namesByArea).flatMap(keysOfArea),
  // These two belong to no area.
  'orvu_images_check',
  'orvu_images_no_check',
].toSorted()
