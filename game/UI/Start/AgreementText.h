#pragma once

// The user agreement, in the pieces that stand one below the other: each section in Chinese and in English,
// since it is the same text in every language of the game. An operator puts his own in their place.
constexpr const char* kAgreementText[] = {
    "《远海》用户协议\n"
    "Farwater User Agreement\n"
    "\n"
    "一、特别提示\n"
    "1. 登录和使用本游戏之前，请您阅读本协议的全部内容。点击“同意”即表示您已经阅读、理解并接受本协议。\n"
    "2. 如果您未满十八周岁，请在监护人的陪同下阅读本协议，并在取得监护人同意之后使用本游戏。\n"
    "3. 如果您不同意本协议的任何内容，请点击“不同意”，并停止使用本游戏。\n"
    "\n"
    "1. Before you play\n"
    "Please read all of this. By accepting it you say that you have understood it and agree. If you are "
    "under 18, read it together with a parent or guardian and play with their consent. If you do not agree, "
    "please decline and do not use the game.\n"
    "\n"
    "二、个人信息的授权\n"
    "1. 为了让您能够登录并保存游戏进度，我们会处理您的账号、设备标识和游戏记录。\n"
    "2. 我们只在提供游戏服务所必需的范围内使用这些信息，不会出售给任何第三方。\n"
    "3. 您可以随时通过客服查询、更正或者删除您的个人信息。\n"
    "\n"
    "2. Your data\n"
    "We keep your account, your device's identifier and your progress, so that you can sign in and go on "
    "playing. We use them for nothing else and sell them to nobody. Customer service tells you what we hold, "
    "and corrects or deletes it.",

    "\n三、服务的变更、中断与终止\n"
    "1. 为了维护服务器或更新游戏内容，服务可能会暂时中断，我们会尽量提前公告。\n"
    "2. 如果游戏停止运营，我们将至少提前六十日在游戏内公告，并妥善处理未使用的水晶。\n"
    "\n"
    "3. Changes and interruptions\n"
    "The game may pause for maintenance and updates. We announce this ahead wherever we can. Should it ever "
    "close, we say so in the game at least sixty days before, and settle unused crystals.\n"
    "\n"
    "四、知识产权\n"
    "游戏中的文字、图像、音乐、程序和商标均归运营方或相关权利人所有，未经许可不得复制、修改或传播。\n"
    "\n"
    "4. Rights\n"
    "Texts, pictures, music, programs and marks belong to the operator or their owners. Please do not copy, "
    "change or spread them without permission.\n"
    "\n"
    "五、用户的理解与接受\n"
    "1. 您理解岛屿、战舰、资源和水晶等虚拟物品仅供在本游戏内使用。\n"
    "2. 您理解在海战中，您的舰队和资源可能因其他玩家的进攻而受到损失。\n"
    "\n"
    "5. What you accept\n"
    "Islands, ships, resources and crystals exist in this game alone. Other players may attack you, and you "
    "may lose ships and resources in battle.",

    "\n六、禁止的行为\n"
    "1. 使用外挂、脚本或其他手段干扰游戏的正常运行。\n"
    "2. 利用程序漏洞获取利益，或者传播漏洞。\n"
    "3. 在聊天、邮件、昵称和联盟公告中发布违法、侮辱、欺诈或广告信息。\n"
    "4. 冒充运营方工作人员或其他玩家。\n"
    "5. 买卖、出租或转让账号和虚拟物品。\n"
    "违反以上规定的，我们可以视情节给予警告、禁言、暂停或终止服务的处理。\n"
    "\n"
    "6. What is not allowed\n"
    "Cheats, scripts and anything else that disturbs the game; using or spreading its faults; unlawful, "
    "insulting or fraudulent messages and advertising; posing as our staff or as other players; trading "
    "accounts or virtual goods. We may warn, mute, suspend or exclude whoever does so.",

    "\n七、用户自行承担的风险\n"
    "1. 请妥善保管您的账号和密码。因您主动泄露而造成的损失由您自行承担。\n"
    "2. 因您的设备、网络或电力故障造成的游戏中断和损失，由您自行承担。\n"
    "\n"
    "7. Your own risk\n"
    "Keep your account and password to yourself. Losses that come from passing them on, or from trouble with "
    "your device, connection or power, are your own.",

    "\n八、责任的免除\n"
    "因自然灾害、网络攻击、电信故障等不可抗力造成的服务中断或数据丢失，我们会尽力恢复，但在法律允许的范围内不"
    "承担赔偿责任。\n"
    "\n"
    "8. Liability\n"
    "After disasters, attacks on our network or failures of telecommunication we do what we can to restore "
    "the game, but as far as the law allows we owe no compensation.",

    "\n九、协议的修改\n"
    "我们可能会根据法律法规或游戏内容的变化修改本协议，并在游戏内公布。公布之后您继续使用本游戏的，视为接受修"
    "改后的协议。\n"
    "\n"
    "9. Changes to this agreement\n"
    "We may change this agreement when the law or the game changes, and publish it in the game. Whoever "
    "plays on accepts it.\n"
    "\n"
    "在法律允许的范围内，本协议的最终解释权归运营方所有。\n"
    "As far as the law allows, the operator has the last word on its meaning.\n\n",

    "远海游戏运营有限公司 · Farwater Games Ltd.",

    "二〇二六年十二月 · December 2026",
};
